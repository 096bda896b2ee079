import { callPhone } from './bridge.ts'

/** Shows a thing in the room around its user. */
export const openObject = (path: string): Promise<unknown> => callPhone('ARObject', 'open', [path])
