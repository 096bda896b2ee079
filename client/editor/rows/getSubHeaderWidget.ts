import { html, render } from 'lit'
import { plainText, readWords } from '../../../kit/plainText.ts'
import { columnsOf, type FilteredRow } from '../../feeds/filters/columns.ts'
import { ZynSidePanelContainer } from '../../feeds/filters/ZynSidePanelContainer.ts'
import { ZynSubHeader } from '../../objects/actions/ZynSubHeader.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import type { ListedRows } from './ListedRows.ts'

/** A window holds about so many rows. */
const fewest = 10

const filteredRow = ({ fields }: RecordRow): FilteredRow => ({ value: (field) => fields.get(field)?.value ?? '' })

/**
 * A search among the rows of a form by what they say, and its smart filter; null where all of them are seen at once. Both only hide
 * rows: they are kept, checked and sent like the others.
 */
export function getSubHeaderWidget(
  editor: Editor,
  formNo: number,
  rows: ListedRows,
  wordsOf: (row: RecordRow) => string,
  until: AbortSignal,
): HTMLElement | null {
  if (rows.all.length <= fewest) return null
  let words: string[] = []
  /** What rows say, until something in the form changes: a search goes through them with every key. */
  let read = { version: 0, texts: new Map<RecordRow, string>() }
  const textOf = (row: RecordRow): string => {
    const version = editor.rows.version(formNo)
    if (read.version !== version) read = { version, texts: new Map() }
    const known = read.texts.get(row) ?? plainText(wordsOf(row))
    read.texts.set(row, known)
    return known
  }

  const element = document.createElement('div')
  const sidePanel = sidePanelOf(editor, formNo)
  const bar = new ZynSubHeader({
    ...{ object: editor.details.name, links: [], follow() {}, until },
    find(given = '') {
      words = readWords(given)
      rows.narrow('search', words.length ? (row) => words.every((word) => textOf(row).includes(word)) : undefined)
    },
    found: () => (words.length ? `${rows.shown.length} / ${rows.all.length}` : ''),
    beside: () => sidePanel.drawOption(),
  })
  bar.element.classList.add('onPaper')
  const redraw = (): void => {
    bar.draw()
    const chips = sidePanel.drawInForce()
    render(html`${bar.element}${chips.length ? html`<div class="chips inForce">${chips}</div>` : null}`, element)
  }
  let filtered = { rows: rows.all, all: rows.all.map(filteredRow) }
  sidePanel.panel.take({
    redraw,
    get all() {
      if (filtered.rows !== rows.all) filtered = { rows: rows.all, all: rows.all.map(filteredRow) }
      return filtered.all
    },
    get found() {
      return rows.shown.length
    },
    filter: (test) => rows.narrow('smart filter', test && ((row) => test(filteredRow(row)))),
  })
  redraw()
  until.addEventListener('abort', sidePanel.close)
  return element
}

/** What is chosen there holds as long as the record is open. */
function sidePanelOf({ details, layouts, sidePanels, left }: Editor, formNo: number): ZynSidePanelContainer {
  const known = sidePanels.get(formNo)
  if (known) return known
  const form = String(formNo)
  const layout = layouts?.layouts.get(form)
  const loadColumns = async () => (layout ? columnsOf(layout, details, form) : [])
  const sidePanel = new ZynSidePanelContainer({ details, form, loadColumns, until: left })
  sidePanels.set(formNo, sidePanel)
  void sidePanel.panel.begin()
  return sidePanel
}
