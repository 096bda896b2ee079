import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { byName } from '../../../kit/texts/byName.ts'
import { type LookupRequest, type LookupRow, lookupList, lookupSuggestions, withAllColumns } from '../../../wire/lookups/lookup.ts'
import type { PophelpDescriptor } from '../../../wire/lookups/PophelpDescriptor.ts'
import { readDataModel } from '../../../wire/lookups/readDataModel.ts'
import { hear } from '../../core/news.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynDMHandler } from '../../device/dataModels/ZynDMHandler.ts'
import type { FormDataModel } from '../record/FormDataModel.ts'
import { text } from '../texts.ts'
import { boundValues, getNewSearchKey } from './boundValues.ts'
import { completeFilterExpression, filterDataModelRows, getFilterExpresionResult } from './filterExpression.ts'

/** A field that takes its values from a list, at the moment when somebody wants to see them. */
export interface PophelpInfoRequest extends Pick<LookupRequest, 'object' | 'form' | 'editorId' | 'record'> {
  /** Its name in the form. */
  field: string
  /** The field's row; the form's current one when none is named. */
  domID?: string
  descriptor: PophelpDescriptor
  /** The entry so far, as XML: the row of the field, then what else the list may depend on. */
  entry: string
  /** Where the lookup's filter finds its values: in the field's row, then in `parent`, the row to which one of a sub-form belongs, then in the header. */
  model?: FormDataModel
  parent?(): Readonly<Record<string, string>> | undefined
  /** Who is asked for the list, if not who has those of records. */
  lookupList?: typeof lookupList
  /** The names of the values on which the list depends, if not those that the lookup gives. */
  input?: string
  /** The rows themselves, where the client has them already. */
  rows?: readonly LookupRow[]
  /** Gets them where they lie in no data model. */
  findRows?(): Promise<Rows>
}

export interface LookupManner {
  /** Suggestions have a request of their own; its rows serve lists, too. */
  suggests?: boolean
  /** Ask the server although there are kept rows, which then serve only if no answer comes. */
  fresh?: boolean
}

type Rows = Answer<readonly LookupRow[]>

/**
 * All values that a field may take now, for lists and suggestions alike: from the data model that the lookup names, else as they
 * were kept on this device, else from the server. Failures are the caller's to tell.
 */
export async function lookupRows(request: PophelpInfoRequest, manner: LookupManner = {}): Promise<Rows> {
  const { DATA_MODEL_NAME: name, FILTER_EXPR: filter } = request.descriptor
  if (!name && request.rows) return { kind: 'reply', reply: request.rows, stored: true }
  if (!name) {
    const answer = await cachePophelpInfo(request, manner)
    // Without a network there is no use in advice to check the server's address.
    return answer.kind === 'failed' && !isOnline() ? { ...answer, message: text.noDataModel } : answer
  }
  const { fresh = false } = manner
  const answer: Rows = request.rows
    ? { kind: 'reply', reply: request.rows, stored: true }
    : await (request.findRows?.() ?? once(`DATA_MODEL-${name}`, fresh, () => findDataModel(name, fresh)))
  if (answer.kind !== 'reply' || !filter) return answer
  const { model, form, domID } = request
  const parent = request.parent?.()
  const filled =
    completeFilterExpression(filter, model?.buildRowMap(form, domID), parent, model?.buildRowMap(1, '1')) ||
    // Without any value a sub-form is offered nothing, and others what belongs to nobody.
    (parent ? '' : getFilterExpresionResult(filter, undefined, form))
  return { ...answer, reply: filled ? filterDataModelRows(answer.reply, filled) : [] }
}

function cachePophelpInfo(request: PophelpInfoRequest, manner: LookupManner): Promise<Rows> {
  const { keep, find } = listOf(request, manner)
  return once(keep, manner.fresh, find)
}

/** Where a list is kept, and how it is asked for. */
function listOf(request: PophelpInfoRequest, { suggests = false, fresh = false }: LookupManner) {
  const { descriptor, editorId, entry, field, input = descriptor.SQL_INPUT } = request
  const bound = boundValues(input, entry, field)
  const keep = lookupKey(request, bound)
  const asked = { ...request, field: descriptor.FIELD_NAME || field, input, hosted: session.hostedMode }
  const manner = { keep, fresh, busy: false } as const
  const current = renewed()
  const find = async (): Promise<Rows> => {
    const answer = await ask(request.lookupList ?? (suggests ? lookupSuggestions : lookupList), asked, manner)
    if (answer.kind === 'reply' && !answer.stored) current.set(keep, { record: editorId })
    return answer
  }
  return { keep, find }
}

/** One list for each object, form and field, and for each set of values on which it depends. No name has a "~" in it. */
const lookupKey = ({ object, form, field }: PophelpInfoRequest, bound: ReadonlyMap<string, string>): string =>
  connectionKey([object, field.toLowerCase(), form, getNewSearchKey(bound)].join('~'))

/** For which record each list was asked for last; `running`: the answer is on its way. */
const renewed = ofUser(() => new Map<string, { record: string; running?: Promise<Rows> }>())

/**
 * The rows as the server has them now, where they differ from the `shown` ones: prices and stock change. A kept list is asked for anew
 * once for each record that is opened. Data models are renewed in another way, at the sign-in.
 */
export async function renewRows(
  request: PophelpInfoRequest,
  shown: readonly LookupRow[],
  manner: LookupManner = {},
): Promise<readonly LookupRow[] | undefined> {
  if (request.descriptor.DATA_MODEL_NAME || request.rows || !isOnline()) return undefined
  const answer = await renew(request, manner)
  return answer.kind === 'reply' && !isSameList(answer.reply, shown) ? answer.reply : undefined
}

async function renew(request: PophelpInfoRequest, manner: LookupManner): Promise<Rows> {
  const [lists, current] = [lately(), renewed()]
  const { keep, find } = listOf(request, { ...manner, fresh: true })
  const last = current.get(keep)
  if (last?.record === request.editorId) return last.running ?? lookupRows(request, manner)
  const running = find()
  current.set(keep, { record: request.editorId, running })
  const answer = await running
  // Without an answer the server is asked again when somebody next looks at the list.
  if (answer.kind !== 'reply' || answer.stored) current.delete(keep)
  else remember(lists, keep, running)
  return answer
}

const isSameList = (rows: readonly LookupRow[], others: readonly LookupRow[]): boolean =>
  rows === others || (rows.length === others.length && rows.every((row, place) => isSameRow(row, others[place]!)))

export const isSameRow = (one: LookupRow, other: LookupRow): boolean =>
  Object.entries(one).every(([column, value]) => value === other[column])

/** The lists that were used last: to read a long one takes a moment, and every key needs its rows. */
const lately = ofUser(() => new Map<string, Promise<Rows>>())
const longest = 8
// Lists that come from data models may have newer rows now.
hear('data models loading', ({ status }) => status || lately().clear(), new AbortController().signal)

function once(key: string, fresh = false, find: () => Promise<Rows>): Promise<Rows> {
  const lists = lately()
  const answer = (!fresh && lists.get(key)) || find()
  remember(lists, key, answer)
  void answer.then(({ kind }) => {
    if (kind !== 'reply' && lists.get(key) === answer) lists.delete(key)
  })
  return answer
}

function remember(lists: Map<string, Promise<Rows>>, key: string, answer: Promise<Rows>): void {
  lists.delete(key)
  lists.set(key, answer)
  for (const old of [...lists.keys()].slice(0, -longest)) lists.delete(old)
}

async function findDataModel(name: string, fresh: boolean): Promise<Rows> {
  const json = await ZynDMHandler.getDataModel(name, '', '', fresh)
  const rows = json && logged('PophelpSuggestOracle', 'findDataModel', () => withAllColumns(readDataModel(json).rows.map(asTexts)))
  return rows ? { kind: 'reply', reply: rows, stored: true } : { kind: 'failed', status: 0, message: text.noDataModel }
}

const asTexts = (row: Record<string, unknown>): LookupRow =>
  byName(Object.fromEntries(Object.entries(row).map(([name, value]) => [name, String(value ?? '')])))
