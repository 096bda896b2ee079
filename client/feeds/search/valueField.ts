import { kindOfField, looksIntoText } from '../../../rules/conditions.ts'
import type { Operator } from '../../../wire/search/filterExpression.ts'
import type { SearchField } from '../../../wire/search/objectSearch.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { plainField } from '../../fields/layout/LooseForm.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'

const types = { text: '', number: 'decimal', date: 'java.util.Date' }
/** Rows are looked for by any number that they may have. */
export const anyNumber = { precision: Infinity, isSigned: true }

/**
 * What a field is compared with: a day, a number, one of its options, or a text. "IN" takes several. A field that is gone takes any
 * text.
 */
export function valueField(id: FieldId, field: SearchField | undefined, operator: Operator | '', columns: Columns, label = ''): Descriptor {
  const own = plainField(id, label || field?.displayName || '', { required: true })
  const options = field && columns.get(field.logicalName)?.options
  if (!field || looksIntoText(operator)) return own
  const compared = options?.length ? { ...own, options } : { ...own, type: types[kindOfField(field)], ...anyNumber }
  return operator === 'IN' ? { ...compared, format: '[multiInput]' } : compared
}
