import { readXml, textOf, writeXml } from '../../../kit/texts/xml.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
import { isRecalculated, readTaxes, taxField, taxForm, writeTaxes } from '../../../wire/records/taxes.ts'
import type { Asked } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'
import type { BusinessObject, Form } from '../businessObject.ts'
import { errorReply, type NamedError } from '../errors.ts'
import type { Visitor } from '../visitors.ts'
import { isMet } from './conditions.ts'
import type { Row } from './recipes.ts'
import { blankRow, derive, numbered, objectionsTo } from './rules.ts'

/** What describes the taxes of a row, whichever object the row belongs to. */
export const taxObject = (): BusinessObject | undefined => findObject('taxtran')

/** A form by its number, the taxes of a row among them. */
export const findForm = ({ forms }: BusinessObject, formNo: number): Form | undefined =>
  formNo === taxForm ? taxObject()?.forms[0] : forms[formNo - 1]

/** The taxes of a row: reckoned anew, unless its user wants them to stay as he has entered them. */
export function taxesOf(visitor: Visitor, { taxes, columns }: Form, row: Row): string {
  const form = taxObject()?.forms[0]
  if (!taxes || !form) return ''
  const said = row[taxField]
  // What follows from a percentage is the server's own, whoever has entered it without a network.
  if (said && !isRecalculated(said))
    return writeTaxes(
      readTaxes(said).map((tax) => derive(visitor, form, tax)),
      false,
    )
  const environments = Object.entries(taxes.environments).filter(([, condition]) => isMet(condition, visitor, columns, row))
  const reckoned = environments.map(([tax_env], index) => {
    const tax_perc = recordsFor(visitor, 'tax').find(tax_env)?.tax_perc ?? ''
    return numbered(visitor, form, blankRow(visitor, form, { tax_env, tax_perc, taxable_amt: row[taxes.on] ?? '' }), index)
  })
  return writeTaxes(reckoned, true)
}

/** What is wrong with the taxes that somebody has entered for a row. */
export const objectionsToTaxes = (visitor: Visitor, { taxes }: Form, row: Row): NamedError[] =>
  (taxes ? readTaxes(row[taxField]) : []).flatMap((tax) =>
    objectionsTo(visitor, taxObject()!.forms[0]!, tax)
      .filter(({ type }) => type === 'E')
      .map(({ type, description }) => ({ type, description: `${tax.tax_env}: ${description}` })),
  )

/** What follows from the new value of a tax. */
export function changeTax(object: BusinessObject, { visitor, values: { CHG_STR = '', FIELD_NAME, OBJ_CTX } }: Asked): string {
  const form = findForm(object, taxForm)
  const [detail] = readDetails(CHG_STR, Number(OBJ_CTX))
  const xml = detail?.fields.get(taxField)?.xml ?? ''
  const taxes = readTaxes(xml)
  const line = textOf(readXml(CHG_STR)!, 'taxKeyValue')
  const place = taxes.findIndex(({ line_no__tax }) => line_no__tax === line)
  const column = form?.columns.find(({ name }) => name === FIELD_NAME)
  const tax = taxes[place]
  if (!form || !column || !tax) return errorReply.named('E', `There is no "${FIELD_NAME}" in tax "${line}".`)
  const [objection] = objectionsTo(visitor, form, tax, [column])
  const domID = String(place + 1)
  if (objection?.type === 'E') return errorReply.named('E', objection.description, { field: column.name, domID })
  // Another tax has another percentage, which its user may change again.
  if (column.name === 'tax_env') tax.tax_perc = recordsFor(visitor, 'tax').find(tax.tax_env ?? '')?.tax_perc ?? ''
  const changed = taxes.map((one) => (one === tax ? derive(visitor, form, one) : one))
  return writeXml('Root', writeTaxes(changed, isRecalculated(xml)))
}

export const describeTax = ({ visitor, values: { TAX_ENV = '' } }: Asked): string =>
  recordsFor(visitor, 'tax').find(TAX_ENV)?.tax_descr ?? ''
