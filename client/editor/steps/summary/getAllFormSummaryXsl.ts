import { html } from 'lit'
import { endingWith } from '../../../../kit/endingWith.ts'
import { logged } from '../../../../kit/log.ts'
import { busy } from '../../../../kit/popups/busy.ts'
import { cleanMarkup } from '../../../../kit/texts/markup.ts'
import { readSheet } from '../../../../kit/texts/xslt.ts'
import type { Booked } from '../../../../wire/records/finishTransaction.ts'
import { successPagePath } from '../../../../wire/records/successPage.ts'
import { isNoSummary, readSummary, summary as readySummary, type SummaryReply } from '../../../../wire/records/summary.ts'
import { isPage } from '../../../../wire/words.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { hear, type News } from '../../../core/news.ts'
import { serverPage } from '../../../core/requests/address.ts'
import { ask } from '../../../core/requests/ask.ts'
import { travel } from '../../../core/requests/road.ts'
import { text as frame } from '../../../core/texts.ts'
import { getObjectSummaryXSL } from '../../../objects/details/summarySheet.ts'
import { offlineStore } from '../../../offline/queue/offlineStore.ts'
import { text } from '../../texts.ts'
import type { Finished } from './Finished.ts'
import { idOfKept } from './keptActions.ts'
import { type SummaryData, setSummaryData } from './SummaryPage.ts'

/** The record is booked, and a page that is only pleasant to have must not keep its user. */
const longestWait = 5_000

/** Makes the summary of a finished transaction and shows it, in place of the editor. */
export async function getAllFormSummaryXsl(finished: Finished): Promise<void> {
  const { editor, booked } = finished
  const data = await busy(frame.loading, (until) => findSummary(finished, until), endingWith(editor.left))
  if (editor.left.aborted) return
  show(finished, data)
  if (!booked) followKept(finished, data)
}

function show(finished: Finished, data: SummaryData): void {
  const { editor } = finished
  editor.place = { kind: 'summary', element: setSummaryData(finished, data) }
  editor.redraw()
}

/** What waits on this phone may be sent while its summary stands open, also by another page. The server's own summary comes a little later. */
function followKept(kept: Finished, data: SummaryData): void {
  const { editor } = kept
  const id = idOfKept(kept)
  let { place } = editor
  let refused = ''
  const showAnew = (known: Partial<Finished>, found: SummaryData): void => {
    if (editor.left.aborted || editor.place !== place) return
    show({ ...kept, ...known }, found)
    place = editor.place
  }
  const over = endingWith(editor.left)
  const look = async (): Promise<void> => {
    const state = offlineStore.find(id)?.state
    const why = state?.kind === 'refused' ? state.message : ''
    if (why !== refused) showAnew({ refused: why }, data)
    refused = why
    const key = await offlineStore.keyOfBooked(id)
    if (key === undefined || over.signal.aborted) return
    over.abort()
    showAnew({ booked: { transaction: key, key } }, data.kind === 'none' ? { kind: 'none', why: text.noSummary } : data)
  }
  hear('offline list changed', () => void look(), over.signal)
  const take = async ({ key, summary, stored }: News['transaction finished']): Promise<void> => {
    if (stored !== id || !summary) return
    const known = { summary, booked: { transaction: key, key } }
    const found = await findSummary({ ...kept, ...known }, editor.left)
    // What the phone has noted of the booking may be read later, and knows less.
    over.abort()
    showAnew(known, found)
  }
  hear('transaction finished', (news) => void take(news), editor.left)
  // It may have left while its summary was being made.
  void look()
}

async function findSummary({ editor, booked, summary }: Finished, until: AbortSignal): Promise<SummaryData> {
  const object = editor.entry.object.name
  const made = await transform(object, summary, until)
  if (!booked && made?.kind !== 'markup') return { kind: 'none', why: text.whereKept }
  const reply = made ?? (booked && (await askServer(object, booked, summary, until)))
  if (reply?.kind === 'markup') return { kind: 'summary', draw: () => cleanMarkup(reply.markup) }
  return reply && booked ? findSuccessPage(object, booked) : { kind: 'none', why: text.summaryMissing }
}

/** By the object's style sheet. Nothing when it isn't there, or doesn't work. */
async function transform(object: string, summary: string, until: AbortSignal): Promise<SummaryReply | undefined> {
  const sheet = await getObjectSummaryXSL(object, until)
  if (sheet.kind !== 'reply') return undefined
  if (isNoSummary(sheet.reply)) return { kind: 'none' }
  const markup = await logged('ZynEditorContainer', 'getAllFormSummaryXsl', async () => (await readSheet(sheet.reply))(summary))
  return markup === undefined ? undefined : readSummary(markup)
}

async function askServer(object: string, { transaction }: Booked, summary: string, signal: AbortSignal): Promise<SummaryReply | undefined> {
  const answer = await ask(readySummary, { object, transaction, summary }, { busy: false, signal })
  if (answer.kind === 'reply') return answer.reply
  if ('message' in answer) void ZynAlert.showAlert(`RequestException - [${answer.message}]`)
  return undefined
}

/** Some objects have a page of the server instead. */
async function findSuccessPage(object: string, booked: Booked): Promise<SummaryData> {
  const address = serverPage(successPagePath(object, booked))!
  const manner = { busy: false, unattended: true, signal: AbortSignal.timeout(longestWait) } as const
  const arrival = await travel(() => ({ method: 'GET', url: address }), manner)
  if (arrival.kind !== 'reply' || arrival.reply.status !== 200 || !isPage(arrival.reply.text)) return { kind: 'none', why: text.noSummary }
  const draw = (): Content => html`<iframe class="htmlViewFrameStyle" title=${text.completed} src=${address}></iframe>`
  return { kind: 'summary', draw }
}
