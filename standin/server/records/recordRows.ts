import { byName } from '../../../kit/texts/byName.ts'
import { writeXml } from '../../../kit/texts/xml.ts'
import { attributeNode, type DetailField, type DetailRow } from '../../../wire/records/detailXml.ts'
import { writeFormRows } from '../../../wire/records/formRows.ts'
import { taxField } from '../../../wire/records/taxes.ts'
import { recordsFor } from '../businessData.ts'
import { type BusinessObject, type Column, type Form, isWizard, keyNames } from '../businessObject.ts'
import { errorReply } from '../errors.ts'
import type { Visitor } from '../visitors.ts'
import type { Row } from './recipes.ts'
import { flagsOf } from './rules.ts'
import { taxesOf } from './taxes.ts'

/** Columns of a row with what may be done with them, and its taxes. */
export function toFields(visitor: Visitor, form: Form, row: Row, columns: Column[] = form.columns): Map<string, DetailField> {
  const fields = new Map<string, DetailField>(
    columns.map((column) => [column.name, { value: row[column.name] ?? '', attributes: flagsOf(visitor, form, column, row) }]),
  )
  return form.taxes ? fields.set(taxField, { value: '', attributes: {}, xml: taxesOf(visitor, form, row) }) : fields
}

/** By it a row is known again: the key of its record, and of a line also its own. */
export const rowKey = ({ forms }: BusinessObject, formNo: number, row: Row, record: string): string =>
  formNo === 1 ? record : [record, ...keyNames(forms[formNo - 1]!).map((name) => row[name])].join(':')

/** A row as editors get it. `record` is the key of its record; a new row has none, and says nothing of itself. */
export function toDetail(visitor: Visitor, object: BusinessObject, formNo: number, domID: string, row: Row, record = ''): DetailRow {
  const form = object.forms[formNo - 1]!
  const fields = toFields(visitor, form, row)
  const attributes = { objContext: String(formNo), objName: object.code, selected: isWizard(object) ? 'Y' : 'N' }
  if (!record) return { form: formNo, domID, attributes, fields }
  const pkNames = keyNames(form)
    .map((name) => `${name}:`)
    .join('')
  const attribute = writeXml('attribute', '', { selected: 'N', updateFlag: 'E', status: 'O', pkNames })
  return {
    form: formNo,
    domID,
    attributes: { ...attributes, dbID: rowKey(object, formNo, row, record) },
    fields: new Map([[attributeNode, { value: attribute, attributes: {} }], ...fields]),
  }
}

/** The rows of all forms of a record, each form's numbered from 1. */
export const toDetails = (visitor: Visitor, object: BusinessObject, record: Row[][], key: string): DetailRow[] =>
  record.flatMap((rows, form) => rows.map((row, index) => toDetail(visitor, object, form + 1, String(index + 1), row, key)))

/** The values of a row that an editor has sent. */
export const toRow = ({ fields }: DetailRow): Row =>
  byName(Object.fromEntries([...fields].map(([name, { value, xml }]) => [name, xml ?? value])))

/** The reply with a whole record, by its key with a colon behind it or without. */
export function writeRecord(visitor: Visitor, object: BusinessObject, keys: string): string {
  const key = keys.replace(/:$/, '')
  const record = recordsFor(visitor, object.code).whole(key)
  return record ? writeFormRows(toDetails(visitor, object, record, key)) : errorReply.named('E', `There is no record "${key}".`)
}
