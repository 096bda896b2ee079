import type { FieldContext } from '../../fields/FieldContext.ts'
import type { Editor } from '../Editor.ts'
import { fieldContext } from '../place/fieldContext.ts'
import { confirmAtOnce } from './confirmAtOnce.ts'

/** What the fields of a row know that are filled in among others: where rows are confirmed one by one, a change is, too. */
export function entryContext(editor: Editor, formNo: number, domID: string, until: AbortSignal): FieldContext {
  const context = fieldContext(editor, formNo, domID, until)
  return {
    ...context,
    changed(id, before) {
      context.changed(id, before)
      if (editor.model.get(id).value !== before) confirmAtOnce(editor, formNo, domID)
    },
  }
}
