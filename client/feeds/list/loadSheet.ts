import { logged } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { readSheet, type Transform } from '../../../kit/texts/xslt.ts'
import { feedSheet } from '../../../wire/records/feedRows.ts'
import { ask } from '../../core/requests/ask.ts'

const known = ofUser(() => new Map<string, Transform>())

/** The style sheet for rows, fetched once. Nothing when it doesn't come: rows can do without. */
export async function loadSheet(address: string): Promise<Transform | undefined> {
  const sheets = known()
  const before = sheets.get(address)
  if (before || !address) return before
  const answer = await ask(feedSheet, { address }, { busy: false })
  const sheet = answer.kind === 'reply' ? await logged('ZynHomePage', 'loadSheet', () => readSheet(answer.reply)) : undefined
  if (sheet) sheets.set(address, sheet)
  return sheet
}
