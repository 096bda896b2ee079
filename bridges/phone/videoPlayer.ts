import { callPhone } from './bridge.ts'

/** Plays a film, or shows the pages of an archive. */
export const playFile = (path: string, title: string, ...more: unknown[]): Promise<unknown> =>
  callPhone('VideoPlayer', 'playfile', [path, title, ...more])
