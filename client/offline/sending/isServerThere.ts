import { serverInfo } from '../../../wire/signIn/serverInfo.ts'
import { ask } from '../../core/requests/ask.ts'

/** Whether the server itself can be reached: a guest network or a gateway answers everything with a page of its own. */
export const isServerThere = async (): Promise<boolean> => (await ask(serverInfo, {}, { sender: 'anybody', busy: false })).kind === 'reply'
