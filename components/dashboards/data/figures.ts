import { BehaviorSubject, map, type Observable } from 'rxjs'
import { logged } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { patience } from '../../../kit/popups/busy.ts'
import type { KeptReply } from '../../../kit/stores/latestReplies.ts'
import { isToday } from '../../../kit/texts/dates.ts'
import { onPage } from '../../../kit/window.ts'
import { type DashboardDatasource, dashboardFigures, hasFailed } from '../../../wire/figures/hosted/dashboards.ts'
import { type FilterValues, writeFilters } from '../../../wire/figures/hosted/filterText.ts'
import { readDataModel } from '../../../wire/lookups/readDataModel.ts'
import { askServer, type Failure } from '../../host/askServer.ts'
import { DatamodelService, isPlaceholder } from '../../host/lookups/DatamodelService.ts'
import { ownStore, placeStore } from '../../host/ownStore.ts'

/** `at`: when the server gave them; of a data model nobody knows. */
export type Figures = { kind: 'loading' } | ({ kind: 'failed' } & Failure) | { kind: 'reply'; reply: unknown; at?: number }

interface Manner {
  /** Replies from before that are too old. */
  since?: number
  /** Asked with the dashboard's own filters and no others: pages read these replies, too. */
  isDefault?: boolean
}

/** Servlets whose last reply is read by the tiles of the page, under the servlet's name: there lies what belongs to where the user stands. */
const forTiles = ['TodaysServlet', 'UserActSummary']

/** What a source has for these filters. Each request has a stream of its own, so that a late reply never stands under newer filters. */
export function getDashboardData(source: DashboardDatasource, filters: FilterValues, manner: Manner = {}): Observable<Figures> {
  if (source.type.toLowerCase() === 'datamodel') return askModel(source.value, filters, Boolean(manner.since))
  const figures = new BehaviorSubject<Figures>({ kind: 'loading' })
  void askServlet(source, filters, manner).then((answer) => figures.next(answer))
  return figures.asObservable()
}

function showTiles(servlet: string, { isHere }: ReturnType<typeof placeStore>, text: string): void {
  if (forTiles.includes(servlet) && isHere()) ownStore().setText(`${servlet}_`, text)
}

const isNarrow = ([, value]: [string, FilterValues[string]]): boolean => ('from' in value ? value.from + value.to !== '' : value.length > 0)

/** A filter that leaves everything is as good as none. */
const narrowed = (filters: FilterValues): FilterValues => Object.fromEntries(Object.entries(filters).filter(isNarrow))

type Came = Exclude<Figures, { kind: 'loading' }>

interface Asked {
  answer: Promise<Came>
  at: number
  end: AbortController
  /** The newer one that has taken its place. */
  next?: Asked
}

const coming = ofUser(() => new Map<string, Asked>())

/**
 * Several widgets may show the same figures: they come once for all of them. Nobody joins a request that is too old, or that the server may
 * never answer. Such a one ends, for a browser has room for few at once, and who has waited for it gets the newer answer.
 */
function askServlet(source: DashboardDatasource, filters: FilterValues, manner: Manner): Promise<Came> {
  const wanted = JSON.stringify([source, writeFilters(filters), manner.isDefault])
  const all = coming()
  const known = all.get(wanted)
  const now = Date.now()
  if (known && known.at >= (manner.since ?? 0) && now - known.at < patience) return known.answer
  const end = new AbortController()
  const answer = findReply(source, filters, manner, end.signal)
    .finally(() => all.get(wanted) === asked && all.delete(wanted))
    .then((came) => asked.next?.answer ?? came)
  const asked: Asked = { answer, at: now, end }
  all.set(wanted, asked)
  if (known) known.next = asked
  known?.end.abort()
  return asked.answer
}

/** A reply serves on its day; later, or where newer ones are wanted, only if there are none to be had. */
async function findReply(
  { value: servlet, callBack }: DashboardDatasource,
  filters: FilterValues,
  { since = 0, isDefault }: Manner,
  until: AbortSignal,
): Promise<Came> {
  const store = placeStore()
  const name = `${servlet}?${writeFilters(narrowed(filters))}`
  const kept = await store.getReply(name)
  const old = kept && read(kept)
  if (kept && old && kept.at >= since && isToday(kept.at)) {
    if (isDefault) showTiles(servlet, store, kept.text)
    return old
  }
  const answer = await askServer(dashboardFigures, { servlet, filters }, until)
  if (answer.kind === 'failed') return old ?? answer
  // Shown now, but not kept: the next one who asks may get figures.
  if (hasFailed(answer.reply)) return { kind: 'reply', reply: answer.reply, at: Date.now() }
  const fresh = { text: JSON.stringify(answer.reply), at: Date.now() }
  if (isDefault) showTiles(servlet, store, fresh.text)
  await store.setReply(name, fresh)
  if (callBack) logged('DashboardService', callBack, () => onPage(callBack)?.())
  return { kind: 'reply', reply: answer.reply, at: fresh.at }
}

function read({ text, at }: KeptReply): Extract<Figures, { kind: 'reply' }> | undefined {
  try {
    return { kind: 'reply', reply: JSON.parse(text), at }
  } catch {
    return undefined
  }
}

/** Without a filter that narrows them, the copy of all rows on the device serves. */
function askModel(name: string, filters: FilterValues, isRefresh: boolean): Observable<Figures> {
  const narrow = narrowed(filters)
  const scope = writeFilters(narrow).replace(/&$/, '')
  return DatamodelService.getDataModelData(name, scope, Object.keys(narrow).join('&'), isRefresh).pipe(
    map((reply): Figures => {
      if (isPlaceholder(reply)) return reply.error ? { kind: 'failed', message: reply.error } : { kind: 'loading' }
      try {
        return { kind: 'reply', reply: readDataModel(reply).rows }
      } catch {
        return { kind: 'reply', reply }
      }
    }),
  )
}
