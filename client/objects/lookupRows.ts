import { logged } from '../../kit/log.ts'
import { writeXml } from '../../kit/xml.ts'
import { type LookupRequest, type LookupRow, lookupList, lookupSuggestions } from '../../wire/lookup.ts'
import type { PophelpDescriptor } from '../../wire/PophelpDescriptor.ts'
import { type Answer, ask } from '../core/ask.ts'
import { connectionKey } from '../core/connectionKey.ts'
import { ofUser } from '../core/ofUser.ts'
import { session } from '../core/session.ts'
import { ZynStorage } from '../core/ZynStorage.ts'
import { boundValues, getNewSearchKey } from './boundValues.ts'
import type { FormDataModel } from './FormDataModel.ts'
import { filterDataModelRows, getFilterExpresionResult } from './filterExpression.ts'
import { text } from './texts.ts'

/** A field that takes its values from a list, at the moment when somebody wants to see them. */
export interface PophelpInfoRequest extends Pick<LookupRequest, 'object' | 'form' | 'editorId' | 'record'> {
  /** As its form calls it. */
  field: string
  descriptor: PophelpDescriptor
  /** The entry so far, as XML: the row of the field, then what else the list may depend on. */
  entry: string
  /** Where a filter of the lookup finds its values. */
  model?: FormDataModel
}

export interface LookupManner {
  /** Suggestions have a request of their own; what comes back serves both. */
  suggests?: boolean
  /** Ask the server although its rows are here already. These serve only where no answer comes. */
  fresh?: boolean
}

type Rows = Answer<readonly LookupRow[]>

/** The lists that were used last: a long one takes a moment to read. */
const read = ofUser(() => new Map<string, Promise<Rows>>())
const readAtOnce = 8

/**
 * All values that a field may take now, for lists and suggestions alike: from the data model that the lookup names, else as they
 * were kept on this device, else from the server. Nobody is told of a failure but the caller.
 */
export const lookupRows = (request: PophelpInfoRequest, manner: LookupManner = {}): Promise<Rows> =>
  request.descriptor.DATA_MODEL_NAME ? dataModelRows(request) : cachePophelpInfo(request, manner)

/** One list an object, form and field, and for each set of values on which it depends. */
export function lookupKey({ object, form, field }: PophelpInfoRequest, bound: ReadonlyMap<string, string>): string {
  const values = getNewSearchKey(bound)
  return connectionKey(`${object}${field.toLowerCase()}${form}${values && `_${values}`}`)
}

function cachePophelpInfo(request: PophelpInfoRequest, { suggests = false, fresh = false }: LookupManner): Promise<Rows> {
  const { descriptor, entry, form, field } = request
  const bound = boundValues(descriptor.SQL_INPUT, entry, field)
  const key = lookupKey(request, bound)
  const before = read().get(key)
  if (before && !fresh) return before

  const asked = { ...request, field: descriptor.FIELD_NAME || field, input: descriptor.SQL_INPUT, hosted: session.hostedMode }
  const answer = suggests
    ? ask(lookupSuggestions, { ...asked, entry: writeBound(form, bound) }, { keep: key, fresh, busy: false })
    : ask(lookupList, asked, { keep: key, fresh, busy: false })
  remember(key, answer)
  return answer
}

/** An address has no room for a long row. */
const writeBound = (form: number, bound: ReadonlyMap<string, string>): string =>
  writeXml(`Detail${form}`, Object.fromEntries([...bound].filter(([, value]) => value)))

function remember(key: string, answer: Promise<Rows>): void {
  const lists = read()
  lists.delete(key)
  lists.set(key, answer)
  for (const old of [...lists.keys()].slice(0, -readAtOnce)) lists.delete(old)
  void answer.then(({ kind }) => {
    if (kind !== 'reply' && lists.get(key) === answer) lists.delete(key)
  })
}

async function dataModelRows({ descriptor, model, form }: PophelpInfoRequest): Promise<Rows> {
  const { DATA_MODEL_NAME, FILTER_EXPR } = descriptor
  const kept = await ZynStorage.getItem(DATA_MODEL_NAME)
  const rows = kept && logged('PophelpSuggestOracle', 'getDataModel', () => readDataModel(kept))
  if (!rows) return { kind: 'failed', status: 0, message: text.noDataModel }
  const filter = FILTER_EXPR && getFilterExpresionResult(FILTER_EXPR, model, form)
  const found = !FILTER_EXPR ? rows : filter ? filterDataModelRows(rows, filter) : []
  return { kind: 'reply', reply: found, stored: true }
}

/** Rows in "DETAILS", or bare. */
function readDataModel(json: string): LookupRow[] {
  const model: Record<string, unknown>[] | { DETAILS: Record<string, unknown>[] } = JSON.parse(json)
  const rows = Array.isArray(model) ? model : model.DETAILS
  return rows.map((row) => Object.fromEntries(Object.entries(row).map(([name, value]) => [name, String(value ?? '')])))
}
