import { titleWords } from '../../fields/wordsFor.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { drawRowTable } from './drawRowTable.ts'
import { formColumns } from './formColumns.ts'
import { formView } from './formView.ts'
import { GroupedRows } from './GroupedRows.ts'
import { isTable } from './inPlace.ts'
import { PlacedRows } from './PlacedRows.ts'

interface Rows {
  /** What is entered in them. */
  entryLabel: string
  all(): readonly RecordRow[]
  draw(domID: string, until: AbortSignal): HTMLElement
}

interface Placement {
  placed: Pick<PlacedRows, 'element' | 'show' | 'bringOut' | 'renew'>
  groups?: GroupedRows
  /** What is entered in the rows is said there already. */
  hasHead?: boolean
}

/** The rows of a form in a table, in groups, side by side, or one below another. */
export function placeRows(editor: Editor, formNo: number, { entryLabel, all, draw }: Rows, until: AbortSignal): Placement {
  const { details } = editor
  if (isTable(editor, formNo)) return { placed: drawRowTable(editor, formNo, draw, until), hasHead: true }
  const view = formView(details, formNo)
  const say = (field: string, value: string): string => titleWords(formColumns(editor, formNo).get(field), value)
  const groups = view.group ? new GroupedRows({ ...view, entryLabel, name: `${details.name}_${formNo}`, say, all }, draw, until) : undefined
  const placed = groups ?? new PlacedRows(draw, until)
  if (view.tiles > 1) {
    placed.element.classList.add('tiled')
    placed.element.style.setProperty('--tiles', String(view.tiles))
  }
  return { placed, groups }
}
