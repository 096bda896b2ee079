/*
 * Draws a single field through the same steps as a form: a column description is written as
 * metadata, parsed back, described and drawn. The form then replaces the whole body, with a button
 * beside it. A model holds the value, and changes that the form reports are collected in arrays,
 * which the caller can read at any time.
 */
import { describeFields } from '../client/fields/describeFields.ts'
import type { OpenRecord } from '../client/fields/FieldContext.ts'
import { drawFields } from '../client/fields/layout/drawFields.ts'
import { ObjDetails } from '../client/objects/details/ObjDetails.ts'
import { FormDataModel } from '../client/objects/record/FormDataModel.ts'
import type { FieldId } from '../client/objects/record/fieldKey.ts'
import { parseTokenizedString, writeMetadata } from '../wire/details/formMetadata.ts'

const id: FieldId = 'Detail1.1.x'

/** For tests: a field on the page, as the server describes it, beside another that takes the focus from it. */
export function showField(column: Record<string, string>, value: string, isViewed = false, record?: OpenRecord) {
  // `values` goes to `table_column`, the rest to `ColumnObject`. A `name` among the rest would
  // replace `x`, on which `id` relies.
  const { values = '', ...rest } = column
  const layout = parseTokenizedString(
    writeMetadata({
      ColumnObject: [{ name: 'x', ...rest }],
      TextObject: [{ name: 'X_t', text: 'Field:' }],
      table_column: [{ name: 'x', values }],
    }),
  )
  const model = new FormDataModel()
  model.take([[id, { value }]])
  const told: string[][] = []
  const until = new AbortController().signal
  const ids: FieldId[] = []
  // The model must hold the new value by now: a change from `a` to `b` adds `['a', 'b']` to
  // `told`.
  const changed = (key: FieldId, before: string): void => {
    ids.push(key)
    if (key === id) told.push([before, model.get(id).value])
  }
  const fields = describeFields(layout, new ObjDetails('order'), 1, '1')
  const form = drawFields(fields, { model, isViewed, record, changed, until }, 1).element
  document.body.replaceChildren(form, document.createElement('button'))
  const input = (): HTMLInputElement => document.getElementById(id) as HTMLInputElement
  const leave = (): void => document.querySelector<HTMLElement>('body > button')!.focus()
  return { model, told, changed: ids, element: form.querySelector<HTMLElement>('.field')!, input, leave }
}
