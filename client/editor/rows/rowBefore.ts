import type { Editor, RowBefore } from '../Editor.ts'
import { askedRows } from '../order/DefaultItemChange.ts'
import { forget } from '../order/order.ts'
import { loadForm, storedRows } from './storedForms.ts'

export function noteBefore(editor: Editor, formNo: number, domID: string, isNew: boolean): RowBefore {
  const { model, entry, order, isChanged, subFormRows } = editor
  const isAsked = (form: number, row: string): boolean => askedRows.has(model.getRow(form, row) ?? {})
  const forms = [formNo, ...subFormRows.formsOf(formNo)].map((form) => {
    const rows = storedRows(editor, form).map((row) => row.domID)
    return { form, xml: model.formXml[form]!, asked: rows.filter((row) => isAsked(form, row)) }
  })
  const xml = model.getWizardDetailXml(entry.object.name, formNo, domID)
  return { isNew, isChanged, unheard: order.unheard, xml, forms, closedForms: new Set(subFormRows.protectedKeys) }
}

/** Whether something else is stored now of what belongs to the row. */
export const hasOtherParts = ({ model }: Editor, { forms }: RowBefore): boolean =>
  forms.slice(1).some(({ form, xml }) => model.formXml[form] !== xml)

/** The rows are read anew from what was stored then, and replies about what they were until now find others. */
export function restore(editor: Editor, { forms, unheard, closedForms }: RowBefore): void {
  const { model, subFormRows } = editor
  for (const { form, xml, asked } of forms) {
    editor.order = forget(editor.order, `Detail${form}.`, unheard)
    model.clear(form)
    model.formXml[form] = xml
    loadForm(editor, form)
    for (const domID of asked) askedRows.add(model.getRow(form, domID)!)
  }
  subFormRows.protectedKeys = new Set(closedForms)
}
