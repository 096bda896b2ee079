/*
 * Turns what a search request asks into tests of rows, and picks the rows that pass. wantedRows
 * collects the tests from the filter expression, the named arguments, the object's own restriction
 * and the free text, and gives up as a whole when one of them can't be made. findRows takes the
 * finished tests, so an unreadable request has to be turned down between the two.
 */
import { holds, readExpression } from '../../../kit/texts/expression.ts'
import { plainText } from '../../../kit/texts/plainText.ts'
import {
  type ColumnKind,
  columnKind,
  conditionTest,
  type FilterExpression,
  fieldOf,
  readFilterExpression,
  rowTest,
} from '../../../wire/search/filterExpression.ts'
import { readArguments } from '../../../wire/search/searchArguments.ts'
import type { Asked } from '../answers.ts'
import { days } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import type { Row } from '../records/recipes.ts'
import type { VisitorRecords } from '../records/VisitorRecords.ts'

type Test = (row: Row) => boolean

/** What the request asks of a record; nothing where a condition can't be read, or names a column that the object doesn't have. */
export function wantedRows(object: BusinessObject, values: Asked['values']): readonly Test[] | undefined {
  const { ADV_QRY = '', ARG_NAMES = '', ARG_TYPES = '', ARG_VALUES = '', SEARCH_PARAM = '' } = values
  const given = readArguments({ argNames: ARG_NAMES, argTypes: ARG_TYPES, argValues: ARG_VALUES })
  const conditions = [
    ...(ADV_QRY.trim() ? [readFilterExpression(ADV_QRY)] : []),
    ...given.map(({ name, value }) => argumentMeaning(object, name, value)),
  ]
  const tests = conditions.map((expression) => expression && testOf(object, expression))
  if (object.where) {
    const listed = readExpression(object.where)
    tests.push((row) => holds(listed, row))
  }
  const wanted = plainText(SEARCH_PARAM.trim())
  // One column has to contain the whole text; words spread over two columns aren't found.
  if (wanted) tests.push((row) => Object.values(row).some((value) => plainText(value).includes(wanted)))
  const known = tests.filter((one) => one !== undefined)
  // A condition without a test fails the whole request. Dropping it instead would quietly find too
  // many rows.
  return known.length === tests.length ? known : undefined
}

function testOf(object: BusinessObject, expression: FilterExpression): Test | undefined {
  const holds = rowTest(expression, (condition) => {
    const kind = kindOf(object, fieldOf(condition))
    return kind && conditionTest(condition, kind, days.format)
  })
  // A column that the row lacks is tested as an empty text.
  return holds && ((row) => holds((field) => row[field] ?? ''))
}

function kindOf({ forms }: BusinessObject, field: string): ColumnKind | undefined {
  const column = forms[0]!.columns.find(({ name }) => name === field)
  if (!column) return undefined
  // Options turn a text column into a code; a column of another kind keeps its kind.
  return column.options && columnKind(column.type ?? '') === 'text' ? 'code' : columnKind(column.type ?? '')
}

function argumentMeaning({ search }: BusinessObject, name: string, value: string): FilterExpression | undefined {
  const argument = search?.arguments?.find((one) => one.name === name)
  const expression = argument && readFilterExpression(argument.finds)
  // The argument's own expression gives the columns and operators, and the request's value
  // replaces the values written there.
  return expression?.map((group) => group.map((condition) => ({ ...condition, values: [value] })))
}

/** Those from one place of the list to another, and how many there are in all. */
export function findRows(records: VisitorRecords, tests: readonly Test[], from: number, end?: number): { rows: Row[]; total: number } {
  // With tests, the rows are filtered before the slice, so that the total counts matches and not
  // the page: 45 matches, asked for from 30 to 60, give 15 rows and a total of 45.
  if (!tests.length) return { rows: records.rows(from, end), total: records.count }
  const rows = records.rows().filter((row) => tests.every((holds) => holds(row)))
  return { rows: rows.slice(from, end), total: rows.length }
}
