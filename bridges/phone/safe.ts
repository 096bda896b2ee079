import { callPhone } from './bridge.ts'

/** Both answer with the path of the file that they have written. */
export const encrypt = async (path: string, password: string): Promise<string> =>
  String(await callPhone('Safe', 'encrypt', [path, password]))
export const decrypt = async (path: string, password: string): Promise<string> =>
  String(await callPhone('Safe', 'decrypt', [path, password]))
