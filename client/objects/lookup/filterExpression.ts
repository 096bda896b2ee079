import { debug, logged } from '../../../kit/log.ts'
import { columnValue } from '../../../kit/texts/columnOf.ts'
import { readDate } from '../../../kit/texts/dates.ts'
import { type Expression, type Functions, holds, readExpression } from '../../../kit/texts/expression.ts'
import { fillFields } from '../../../kit/texts/fillFields.ts'
import { session } from '../../core/session.ts'
import type { FormDataModel } from '../record/FormDataModel.ts'

type Values = Readonly<Record<string, string>>

/** What the first of several rows that has something for a field says of it. */
const valueIn = (rows: readonly (Values | undefined)[], field: string): string =>
  rows.map((row) => columnValue(row ?? {}, field)?.trim()).find(Boolean) ?? ''

const fillIn = (expression: string, fill: (field: string) => string | undefined): string =>
  logged('ParentUtil', 'getFilterExpresionResult', () => fillFields(expression, fill)) ?? ''

/**
 * A filter of the server (`REGION==:REGION:`) with the values of a form's current row (`value.REGION== 'N'`); empty when it can't be read.
 * Without a form the header is asked, and what is empty there is left to the row that `completeFilterExpression` gets.
 */
export function getFilterExpresionResult(expression: string, model: FormDataModel | undefined, formNo?: number): string {
  debug(`Inside Testing getFilterExpresionResult filterExprsStrg [${expression}] formNo [${formNo ?? 1}]`)
  // The current row may be one of another form.
  const domID = formNo === undefined && model?.formNo !== 1 ? '1' : model?.domID
  const row = model?.buildRowMap(formNo ?? 1, domID)
  return fillIn(expression, (field) => valueIn([row], field) || (formNo === undefined ? undefined : ''))
}

/** Adds the values of further rows, such as that to which the filtered rows belong; empty when there have been none at all. */
export function completeFilterExpression(expression: string, ...rows: (Values | undefined)[]): string {
  let isFilled = expression.includes("'")
  const complete = fillIn(expression, (field) => {
    const value = valueIn(rows, field)
    isFilled ||= value !== ''
    return value
  })
  return isFilled || complete === expression ? complete : ''
}

/** Dates as the server writes them, in what can be compared. */
const to_date: Functions[string] = (value) => {
  const { applDateTime, applDateTimeFormat } = session.server
  const patterns = [applDateTime || 'dd-MMM-yyyy', applDateTimeFormat].filter(Boolean)
  const dates = patterns.map((pattern) => readDate(String(value), pattern)?.getTime())
  return dates.find((date) => date !== undefined) ?? Number.NaN
}

const readFilter = (filled: string): Expression => readExpression(filled, { to_date })

/** Whether a filter can be read, whatever values it gets. Without one all rows pass. */
export const isReadable = (expression: string): boolean =>
  !expression.trim() || logged('ParentUtil', 'isReadable', () => readFilter(fillFields(expression, () => '')).kind !== 'value') === true

/** What must hold in each row that passes a filled filter: column -> its value. */
export function wantedValues(filled: string): ReadonlyMap<string, string> {
  const whole = readFilter(filled)
  return new Map(
    (whole.kind === 'all' ? whole.of : [whole]).flatMap((term) =>
      term.kind === 'comparison' && term.sign === '==' && term.left.kind === 'column' && term.right.kind === 'value'
        ? [[term.left.name, String(term.right.value)]]
        : [],
    ),
  )
}

/** The rows of a data model that meet a filled filter; one that can't be read lets none pass. */
export const filterDataModelRows = <Row extends Record<string, unknown>>(rows: readonly Row[], expression: string): Row[] =>
  logged('ParentUtil', 'filterDataModelRows', () => {
    const condition = readFilter(expression)
    return rows.filter((row) => holds(condition, row))
  }) ?? []
