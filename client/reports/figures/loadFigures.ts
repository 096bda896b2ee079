import { logged } from '../../../kit/log.ts'
import { componentData, type DataQuery, type FigureRow, readModelFigures, scopeOf } from '../../../wire/figures/componentData.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ZynDMHandler } from '../../device/dataModels/ZynDMHandler.ts'
import { text } from '../texts.ts'
import { withDailyReports } from '../workSummary/dailyReports.ts'
import { isSummary } from '../workSummary/updateJsonFromXmlValues.ts'
import { figuresKey, noteFigures } from './keptFigures.ts'

type Figures = Answer<readonly FigureRow[]>

/** The figures of one component, from a servlet or a data model. */
export async function loadFigures(query: DataQuery, isServlet: boolean, fresh: boolean, signal: AbortSignal): Promise<Figures> {
  if (isServlet) {
    const keep = figuresKey(query)
    const answer = await ask(componentData, query, { keep, dated: true, fresh, busy: false, signal })
    if (answer.kind === 'reply' && !answer.stored) await noteFigures(keep, answer.reply.length)
    if (answer.kind !== 'reply' || !isSummary(query.from)) return answer
    // The server counts a report once it has come; until then its user sees it all the same.
    return { ...answer, reply: await withDailyReports(query.from, answer.reply, { key: keep, at: answer.at ?? 0 }) }
  }
  const { key, parameters } = scopeOf(query)
  const failed = (message: string): Figures => ({ kind: 'failed', status: 0, message })
  if (session.hostedMode) return failed(text.onPhoneOnly)
  const found = await logged('GraphComponent', 'getDataMap', () => ZynDMHandler.getDataModel(query.from, key, parameters, fresh))
  const rows = found && logged('GraphComponent', 'onDataModelReply', () => readModelFigures(found))
  return rows ? { kind: 'reply', reply: rows, stored: true } : failed(text.noDataModel)
}
