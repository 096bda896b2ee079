import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Drawn, Editor } from '../Editor.ts'
import { filterByMapping } from '../scan/filterByMapping.ts'
import { getNoEntriesWidget } from './getNoEntriesWidget.ts'
import { getSubHeaderWidget } from './getSubHeaderWidget.ts'
import { ListedRows } from './ListedRows.ts'
import { isChoice, listedRows } from './offerRows.ts'
import { PlacedRows } from './PlacedRows.ts'
import { chooseColumns, rowWords } from './rowColumns.ts'
import { rowKind } from './rowKind.ts'

/** The rows of a form, one below another. Of a sub-form only those that belong to `parent`. */
export function drawRowList(editor: Editor, formNo: number, until: AbortSignal, parent?: string): Drawn {
  const element = document.createElement('div')
  const isOffer = isChoice(editor, formNo)
  const columns = chooseColumns(editor, formNo)
  const all = listedRows(editor, formNo, parent)
  const kind = rowKind(editor, formNo, columns, all)
  const placed = new PlacedRows(kind.draw, until)
  if (kind.styles) placed.element.classList.add(kind.styles)
  const rows = new ListedRows((shown) => placed.show(shown.map(({ domID }) => domID)))
  /** A row that its user has filtered out comes back. */
  const bringOutRow = (id: string): HTMLElement | undefined => {
    const row = editor.rows.get(formNo, id)
    if (!row) return undefined
    rows.bringOut(row.domID)
    return placed.bringOut(row.domID)
  }
  const bringOut = (field: FieldId): Element | null =>
    bringOutRow(readFieldKey(field).domID)?.querySelector(`#${CSS.escape(field)}`) ?? null
  const drawn: Drawn = { element, entryRows: kind.entryRows, bringOut, bringOutRow }
  rows.take(all)
  if (!all.length) {
    element.append(getNoEntriesWidget(editor, formNo))
    return drawn
  }
  const search = getSubHeaderWidget(editor, formNo, rows, ({ domID }) => rowWords(editor, formNo, domID, columns), until)
  const head = drawHead('', columns.amount?.label ?? '')
  const count = (): void => {
    head.firstElementChild!.textContent = `${editor.details.getFormDetails(formNo)?.title} · ${editor.rows.of(formNo, parent).length}`
  }
  count()
  element.append(...(search ? [search] : []), head, placed.element)
  const above = isOffer ? filterByMapping(editor, formNo, rows, bringOutRow, until)?.element : undefined
  return { ...drawn, above, refresh: count }
}

function drawHead(...words: string[]): HTMLElement {
  const head = Object.assign(document.createElement('h2'), { className: 'list-head' })
  head.append(...words.map((textContent) => Object.assign(document.createElement('span'), { textContent })))
  return head
}
