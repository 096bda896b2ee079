import { elementOf, elementsOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import { isYes } from '../flags.ts'
import type { operators } from './filterExpression.ts'

/** A field by which records can be searched for. */
export interface SearchField {
  displayName: string
  logicalName: string
  /** As conditions call it. */
  physicalName: string
  /** "date" or empty for dates. */
  type: string
}

/** A value that the object is asked with. One or two of type "date" are the ends of a period. */
export interface SearchArgument {
  name: string
  title: string
  type: string
  mandatory: boolean
}

export interface SavedFilter {
  /** Each "?" in it stands for a prompt of the expression. */
  name: string
  expression: string
  /** In use as soon as the object is opened. */
  isDefault: boolean
}

/** How the records of an object can be searched for. */
export interface ObjectSearch {
  operators: keyof typeof operators
  /** The letter of the period with which it begins: "D", "W", "M", "Y", "A", "P"; empty for a month. */
  period: string
  /** The accounting year, in the form "2027-01-05 00:00:00.0". */
  yearStart: string
  yearEnd: string
  fields: readonly SearchField[]
  args: readonly SearchArgument[]
  filters: readonly SavedFilter[]
}

const elementNames = ['search', 'COLINFO', 'FORMALARG', 'filter', 'ACCT_PRD', 'PERIOD_OPTION']

/**
 * Wherever they stand: a "COLINFO" for each field, a "FORMALARG" for each argument and a "filter" with name and expression as its children,
 * then "ACCT_PRD" with "FR_DATE" and "TO_DATE", and "PERIOD_OPTION". Phones have kept replies of before, in which an element "search" calls
 * these "field" and "argument", and has the rest as attributes. Nothing where there are none.
 */
export function readObjectSearch(root: Element): ObjectSearch | undefined {
  if (!elementNames.some((name) => elementOf(root, name))) return undefined
  const search = elementOf(root, 'search')
  const all = <One>(
    [name, before]: readonly [string, string?],
    read: (attribute: (name: string) => string, element: Element) => One,
  ): One[] =>
    [...elementsOf(root, name), ...(before ? elementsOf(search, before) : [])].map((one) =>
      read((attribute) => one.getAttribute(attribute) ?? '', one),
    )
  const value = (name: string, before: string): string => elementOf(root, name)?.textContent ?? search?.getAttribute(before) ?? ''
  return {
    operators: search?.getAttribute('operators') === 'basic' ? 'basic' : 'full',
    period: value('PERIOD_OPTION', 'period').trim().toUpperCase(),
    yearStart: value('FR_DATE', 'yearStart').trim(),
    yearEnd: value('TO_DATE', 'yearEnd').trim(),
    fields: all(['COLINFO', 'field'], (of) => ({
      displayName: of('displayName'),
      logicalName: of('logicalName'),
      physicalName: of('physicalName'),
      type: of('type'),
    })),
    args: all(['FORMALARG', 'argument'], (of) => ({
      name: of('name'),
      title: of('title'),
      type: of('type'),
      mandatory: isYes(of('mandatory')),
    })),
    filters: all(['filter'], (of, { children: [name, expression] }) => ({
      name: name?.textContent ?? '',
      expression: expression?.textContent ?? '',
      isDefault: isYes(of('default_opt')),
    })),
  }
}

export function writeObjectSearch({ operators, period, yearStart, yearEnd, fields, args, filters }: ObjectSearch): string {
  const inside = [
    ...fields.map((field) => writeXml('COLINFO', '', { ...field, computeString: '' })),
    ...args.map((one) => writeXml('FORMALARG', '', { ...one, mandatory: one.mandatory ? 'Y' : 'N' })),
    ...filters.map(({ name, expression, isDefault }) =>
      writeXml('filter', writeXml('name', writeData(name)) + writeXml('expression', writeData(expression)), {
        default_opt: isDefault ? 'Y' : 'N',
      }),
    ),
    yearStart && yearEnd ? writeXml('ACCT_PRD', writeXml('FR_DATE', yearStart) + writeXml('TO_DATE', yearEnd)) : '',
    period && writeXml('PERIOD_OPTION', period),
  ]
  return writeXml('search', inside.join(''), { operators })
}
