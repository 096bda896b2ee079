import { logged } from '../../../kit/log.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { periodOf, readDate, writeDate } from '../../../kit/texts/dates.ts'
import { readArray, readObject } from '../../../kit/texts/readObject.ts'
import { type FigureRow, readFigures, writeFigures } from '../../../wire/figures/componentData.ts'
import { type DailyReport, readDailyReport } from '../../../wire/figures/dailyReport.ts'
import { tell } from '../../core/news.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { isDailyReport } from '../../offline/entry/isDailyReport.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { listedHere } from '../../offline/queue/queue.ts'
import { type Replies, type SummaryName, summaryNames, updateJsonFromXmlValues } from './updateJsonFromXmlValues.ts'

/** A report of this phone that the server may not have counted yet. */
interface Noted {
  report: DailyReport
  /** Of its entry on this phone. */
  id?: string
  /** In milliseconds: replies of an earlier time don't count it. */
  sentAt?: number
}

const notedKey = 'DAILY_REPORTS'
/** When the server has last taken a report, changed or deleted one. */
const takenKey = 'DAILY_REPORTS_TAKEN'
const inTurn = oneByOne()
const readNoted = async (): Promise<Noted[]> => readArray(await ZynStorage.getItem(notedKey)) as Noted[]

/** Long before, the server has given newer figures to whoever looks at them. */
const longest = 31 * 86_400_000

async function keepNoted(all: readonly Noted[]): Promise<void> {
  const noted = all.filter(({ sentAt = Infinity }) => sentAt > Date.now() - longest)
  await ZynStorage.setItem(notedKey, noted.length ? JSON.stringify(noted) : null)
  // Page scripts read them without asking for anything.
  for (const [name, rows] of Object.entries(await reckonAll())) if (rows) await ZynStorage.setItem(name, writeFigures(rows))
  tell('figures of the day changed', {})
}

/** A report was stored here ("A"), or deleted ("D"). A day has one: what was entered last counts. */
export const noteDailyReport = (letter: 'A' | 'D', details: string, id?: string): Promise<void> =>
  inTurn(async () => {
    const report = readDailyReport(details)
    // Its user may have moved it to another day.
    const others = (await readNoted()).filter((one) => one.report.date !== report.date && (!id || one.id !== id))
    await keepNoted(letter === 'A' ? [...others, { report, id }] : others)
  })

/** Once a report has left the phone, the server's next figures have it. */
export const noteSentReports = (): Promise<void> =>
  inTurn(async () => {
    const noted = await readNoted()
    if (!noted.some(({ sentAt }) => !sentAt)) return
    await offlineStore.load()
    const waiting = listedHere(offlineStore.queue, currentOwner()).filter(({ finish }) => isDailyReport(finish.object))
    const dates = new Set(waiting.map(({ key }) => key.toUpperCase()))
    const isSent = ({ report, sentAt }: Noted): boolean => !sentAt && !dates.has(report.date)
    if (noted.some(isSent)) await keepNoted(noted.map((one) => (isSent(one) ? { ...one, sentAt: Date.now() } : one)))
  })

/** The server has other reports now: figures that it gave before don't count them. */
export async function noteTaken(): Promise<void> {
  await ZynStorage.setItem(takenKey, String(Date.now()))
  tell('figures of the day changed', {})
}

/** Whether figures that the server gave at this time count all reports that it has. */
export const isCounted = async (at: number): Promise<boolean> => at > Number(await ZynStorage.getItem(takenKey))

/** The server's last reply of a source: under which key it lies, and when it was given. */
interface Asked {
  key: string
  at: number
}
const askedKey = (name: SummaryName): string => `${name}~ASKED`

/** The figures of a source as its user is to see them. Page scripts find them under the name of the source. */
export const withDailyReports = (name: SummaryName, rows: readonly FigureRow[], asked: Asked): Promise<readonly FigureRow[]> =>
  inTurn(async () => {
    const reply = JSON.stringify(asked)
    const [noted, before] = await Promise.all([readNoted(), ZynStorage.getItem(askedKey(name))])
    if (!noted.length && before === reply) return rows
    await ZynStorage.setItem(askedKey(name), reply)
    const shown = (await reckonAll({ [name]: rows }))[name] ?? rows
    await ZynStorage.setItem(name, writeFigures(shown))
    return shown
  })

/** What the server said last of each source, with the reports that it hadn't counted then. `known`: what it has just said. */
async function reckonAll(known: Replies = {}): Promise<Replies> {
  const [replies, times]: [Replies, Partial<Record<SummaryName, number>>] = [{ ...known }, {}]
  const find = async (name: SummaryName): Promise<void> => {
    const { key, at }: Partial<Asked> = readObject(await ZynStorage.getItem(askedKey(name))) ?? {}
    times[name] = at
    const text = key && !replies[name] && (await ZynStorage.getItem(key))
    if (text) replies[name] = logged('updateJsonFromXmlValues', name, () => readFigures(text))
  }
  await Promise.all(summaryNames.map(find))

  const dateFormat = session.server.applDateTime || 'dd-MMM-yyyy'
  const today = new Date()
  const isOfMonth = (day: string): boolean => {
    const date = readDate(day, dateFormat)
    return !date || periodOf(date) === periodOf(today)
  }
  // A report of last month may still wait, but the sources count this one.
  const noted = (await readNoted()).filter(({ report }) => isOfMonth(report.date))
  const reportsFor = (name: SummaryName): DailyReport[] =>
    noted.filter(({ sentAt }) => !sentAt || sentAt > (times[name] ?? 0)).map(({ report }) => report)
  return updateJsonFromXmlValues(replies, reportsFor, { today: writeDate(today, dateFormat).toUpperCase(), isOfMonth })
}
