import { logged } from '../../../kit/log.ts'
import { isToday } from '../../../kit/texts/dates.ts'
import { componentData, type DataQuery, type FigureRow, readModelFigures, scopeOf } from '../../../wire/figures/componentData.ts'
import { type Answer, ask, askDevice } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ZynDMHandler } from '../../device/dataModels/ZynDMHandler.ts'
import { text } from '../texts.ts'
import { isCounted, withDailyReports } from '../workSummary/dailyReports.ts'
import { isSummary } from '../workSummary/updateJsonFromXmlValues.ts'
import { figuresKey, noteFigures } from './keptFigures.ts'

/** `isOld`: they are kept ones of an earlier day, or the server has taken a daily report since. */
export type FoundFigures = Extract<Answer<readonly FigureRow[]>, { kind: 'reply' }> & { isOld: boolean }
type Figures = FoundFigures | Exclude<Answer<readonly FigureRow[]>, { kind: 'reply' }>

/** The figures of one component, from a servlet or a data model. */
export async function loadFigures(query: DataQuery, isServlet: boolean, fresh: boolean, signal: AbortSignal): Promise<Figures> {
  if (isServlet) {
    const keep = figuresKey(query)
    const answer = await ask(componentData, query, { keep, dated: true, fresh, busy: false, signal })
    if (answer.kind === 'reply' && !answer.stored) await noteFigures(keep, answer.reply.length)
    return answer.kind === 'reply' ? count(query, answer) : answer
  }
  if (session.hostedMode) return failed(text.onPhoneOnly)
  const { from } = query
  const { key, parameters } = scopeOf(query)
  const find = async (): Promise<FoundFigures | undefined> => {
    if (!fresh) return readModel(await ZynDMHandler.getDataModel(from, key, parameters))
    const newer = await ZynDMHandler.downloadDataModel(from, parameters, key)
    return readModel(newer || (await ZynDMHandler.getKeptModel(from, key)), !newer)
  }
  return (await logged('GraphComponent', 'getDataMap', find)) ?? failed(text.noDataModel)
}

/** What this phone has of them; nothing where the server has to be asked. */
export async function findFigures(query: DataQuery, isServlet: boolean): Promise<FoundFigures | undefined> {
  if (isServlet) {
    const answer = await askDevice(componentData, { keep: figuresKey(query), dated: true })
    return answer?.kind === 'reply' ? count(query, answer) : undefined
  }
  if (session.hostedMode) return undefined
  return readModel(await logged('GraphComponent', 'getDataMap', () => ZynDMHandler.getKeptModel(query.from, scopeOf(query).key)))
}

/**
 * The server counts a report once it has come; until then its user sees it all the same. Figures that were asked for with a filter may be a
 * colleague's, or of another month: there it has no place.
 */
async function count(query: DataQuery, answer: Omit<FoundFigures, 'isOld'>): Promise<FoundFigures> {
  const { from, filters } = query
  const { reply, stored } = answer
  const at = answer.at ?? (stored ? 0 : Date.now())
  const isOld = stored && !(isToday(at) && (!isSummary(from) || (await isCounted(at))))
  if (!isSummary(from) || filters.some(([, value]) => value)) return { ...answer, at, isOld }
  return { ...answer, at, isOld, reply: await withDailyReports(from, reply, { key: figuresKey(query), at }) }
}

const failed = (message: string): Figures => ({ kind: 'failed', status: 0, message })

function readModel(found: string | undefined, stored = true): FoundFigures | undefined {
  const rows = found && logged('GraphComponent', 'onDataModelReply', () => readModelFigures(found))
  return rows ? { kind: 'reply', reply: rows, stored, isOld: false } : undefined
}
