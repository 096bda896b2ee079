import type { FieldContext } from '../../fields/FieldContext.ts'
import { readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { fieldContext } from '../place/fieldContext.ts'
import { pageFunction } from '../window.ts'
import { confirmAtOnce } from './choice/confirmAtOnce.ts'

/** Of a quantity whose value the page works out itself: its function reads and writes the inputs beside it, so all of them must be there. */
export const isCalculated = ({ editStyle }: { editStyle: string }): boolean => editStyle.toLowerCase() === 'calc'

/** What the fields of a row know that are filled in among others: where rows are confirmed one by one, a change is, too. */
export function entryContext(editor: Editor, formNo: number, domID: string, until: AbortSignal): FieldContext {
  const context = fieldContext(editor, formNo, domID, until)
  const columns = editor.layouts?.layouts.get(String(formNo))?.ColumnObject ?? []
  return {
    ...context,
    changed(id, before, since) {
      const { value } = editor.model.get(id)
      const column = columns.find(({ name }) => name === readFieldKey(id).field)
      const evalQuantity = value && column && isCalculated(column) ? pageFunction('evalQuantity') : undefined
      if (typeof evalQuantity === 'function') evalQuantity(id)
      else context.changed(id, before, since)
      if (value !== before) confirmAtOnce(editor, formNo, domID)
    },
  }
}
