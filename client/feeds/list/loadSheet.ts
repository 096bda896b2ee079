import { logged } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { readSheet, type Transform } from '../../../kit/texts/xslt.ts'
import { feedSheet } from '../../../wire/records/feedRows.ts'
import { ask } from '../../core/requests/ask.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

const known = ofUser(() => new Map<string, Promise<Transform | undefined>>())
/** Where the style sheet of an object's rows lay the last time. */
const placeKey = (object: string): string => connectionKey(`${object}_FEED_SHEET`)

async function download(address: string): Promise<Transform | undefined> {
  const answer = await ask(feedSheet, { address }, { busy: false })
  return answer.kind === 'reply' ? await logged('ZynHomePage', 'loadSheet', () => readSheet(answer.reply)) : undefined
}

/** The style sheet for rows, fetched once. Nothing when it doesn't come: rows can do without. */
export async function loadSheet(address: string): Promise<Transform | undefined> {
  if (!address) return undefined
  const sheets = known()
  const coming = sheets.get(address) ?? download(address)
  sheets.set(address, coming)
  const sheet = await coming
  if (!sheet) sheets.delete(address)
  return sheet
}

/** Only the file of the rows names their style sheet, but it lies where it lay before: so it comes beside them. */
export async function sendForSheet(object: string): Promise<void> {
  await loadSheet(await ZynStorage.getItem(placeKey(object)))
}

export async function noteSheet(object: string, address: string): Promise<void> {
  const key = placeKey(object)
  if ((await ZynStorage.getItem(key)) !== address) await ZynStorage.setItem(key, address)
}
