/*
 * Requests the user's favourites and reads them with the explorer's own functions, so both menus
 * yield the same entries.
 */
import type { Exchange } from '../exchange.ts'
import { readReplyXml } from '../xmlReply.ts'
import { type ExplorerMenuEntry, hasEntries, readEntries } from './explorer.ts'

/** The user's short list of menu entries; the layout is the explorer's. */
export const favourites: Exchange<{ hosted: boolean; loginMode: string }, ExplorerMenuEntry[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/MZynFavouriteServlet',
  parameters: ({ hosted, loginMode }, { application, common }) => ({
    ACTION: 'FAVOURITE',
    dummyInt: String(Math.random()),
    APPL_NAME: application,
    LOGIN_MODE: loginMode,
    ...(hosted ? {} : common),
  }),
  keeps: hasEntries,
  // Without a root this doesn't throw as the explorer does: readEntries takes undefined as well.
  read: (text) => readEntries(readReplyXml(text, 'entry')),
}
