import { callPhone } from './bridge.ts'

/** Hands a file to the app that the phone has for files of this type. */
export const openFile = (path: string, mediaType: string): Promise<unknown> => callPhone('FileOpener', 'open', [path, mediaType])
