import { columnKind } from '../../../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter } from '../../../wire/search/objectSearch.ts'
import type { BusinessObject } from '../businessObject.ts'
import type { Remembered } from './Remembered.ts'

/** Conditions name the object before each of its columns. */
const physicalName = ({ code }: BusinessObject, name: string): string => `${code}.${name}`

/** The filter as it was written, but for that: what stands in quotes is a value. */
const withObject = (object: BusinessObject, expression: string): string =>
  expression.replace(/'[^']*'|\w+(?=\s*(?:[<>!=]|(?:LIKE|CONTAINS|IN|BETWEEN)\b))/gi, (found) =>
    found.startsWith("'") ? found : physicalName(object, found),
  )

/** Those that everybody has at first. */
const companyFilters = (object: BusinessObject): SavedFilter[] =>
  (object.search?.filters ?? []).map(({ name, expression, default: isDefault = false }) => ({
    name,
    expression: withObject(object, expression),
    isDefault,
  }))

/** How clients may search for its records; nothing where the company's files don't say it. */
export function searchOf(object: BusinessObject, filters: readonly SavedFilter[]): ObjectSearch | undefined {
  if (!object.search) return undefined
  const { operators = 'full', period = '', yearStart = '', yearEnd = '', fields, arguments: args = [] } = object.search
  const columns = object.forms[0]!.columns.filter(({ name }) => fields.includes(name))
  return {
    operators,
    period,
    yearStart,
    yearEnd,
    filters,
    fields: columns.map(({ name, label = name, type = '' }) => ({
      displayName: label,
      logicalName: name,
      physicalName: physicalName(object, name),
      type: columnKind(type),
    })),
    args: args.map(({ name, title, type = 'text', mandatory = false }) => ({ name, title, type, mandatory })),
  }
}

export const filtersOf = (object: BusinessObject, { filters }: Remembered): readonly SavedFilter[] =>
  filters.get(object.code) ?? companyFilters(object)
