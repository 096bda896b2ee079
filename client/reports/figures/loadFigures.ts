import { logged } from '../../../kit/log.ts'
import { componentData, type DataQuery, type FigureRow, readModelFigures, sourceParameters } from '../../../wire/figures/componentData.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ZynDMHandler } from '../../device/dataModels/ZynDMHandler.ts'
import { text } from '../texts.ts'

type Figures = Answer<readonly FigureRow[]>

/** Whatever a source is told decides what it says. */
export const figuresKey = ({ from, name, report, view, filters }: DataQuery): string =>
  [from, name, report, view, ...filters.map((pair) => pair.join('='))].join('~')

/** The figures of one component, from a servlet or a data model. */
export async function loadFigures(query: DataQuery, isServlet: boolean, fresh: boolean, signal: AbortSignal): Promise<Figures> {
  if (isServlet) return ask(componentData, query, { keep: figuresKey(query), dated: true, fresh, busy: false, signal })
  const scope = query.filters.map((pair) => pair.join('=')).join('&')
  const parameters = [scope, new URLSearchParams(sourceParameters(query)).toString()].filter(Boolean).join('&')
  const failed = (message: string): Figures => ({ kind: 'failed', status: 0, message })
  if (session.hostedMode) return failed(text.onPhoneOnly)
  const found = await logged('GraphComponent', 'getDataMap', () => ZynDMHandler.getDataModel(query.from, scope, parameters, fresh))
  const rows = found && logged('GraphComponent', 'onDataModelReply', () => readModelFigures(found))
  return rows ? { kind: 'reply', reply: rows, stored: true } : failed(text.noDataModel)
}
