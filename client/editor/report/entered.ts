import { buildRequestParamOfPophelp, type Criteria } from '../../../wire/printing/enteredCriteria.ts'
import { isOpenRange } from '../../fields/values/rangeText.ts'
import type { Editor } from '../Editor.ts'

/** What the user has entered, in the order of the form. */
export function criteriaOf({ layouts, model }: Editor): Criteria {
  const columns = layouts?.layouts.get('1')?.ColumnObject.filter(({ name }) => name) ?? []
  const entryOf = (column: (typeof columns)[0]): string => {
    const { value } = model.get(`Detail1.1.${column.name}`)
    return isOpenRange(column, value) ? '' : value
  }
  return Object.fromEntries(columns.map((column) => [column.name, entryOf(column)]))
}

/** What each question about the form tells the server. */
export const entered = (editor: Editor) => ({
  object: editor.entry.object.name,
  editorId: editor.editorId,
  criteria: criteriaOf(editor),
})

/** What lookups are told: the letters that are typed into their own field would pass for a filter. */
export const writeEntry = (editor: Editor, except: string): string =>
  buildRequestParamOfPophelp(editor.entry.object.name, { ...criteriaOf(editor), [except]: '' })
