import { html, render } from 'lit'
import { parseAutoSearchMetadata } from '../../../wire/details/autoSearch.ts'
import type { FilteredRow } from '../../feeds/filters/columns.ts'
import { ZynSidePanelContainer } from '../../feeds/filters/ZynSidePanelContainer.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import { text } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import type { FeedsManager } from './FeedsManager.ts'
import { formColumns } from './formColumns.ts'
import { formView } from './formView.ts'
import { ZynAutoSearchBox } from './ZynAutoSearchBox.ts'

/** A window holds about so many rows. */
const fewest = 10

const filteredRow = ({ fields }: RecordRow): FilteredRow => ({ value: (field) => fields.get(field)?.value ?? '' })

interface SubHeader {
  /** The search, and in it the way to the smart filter. */
  search: HTMLElement
  /** What is chosen in the filter. */
  inForce: HTMLElement
}

/**
 * A search among the rows of a form by what they say, and its smart filter; undefined where all of them are seen at once. Both only hide
 * rows: they are kept, checked and sent like the others.
 */
export function getSubHeaderWidget(
  editor: Editor,
  formNo: number,
  rows: FeedsManager,
  list: HTMLElement,
  wordsOf: (row: RecordRow) => string,
  until: AbortSignal,
): SubHeader | undefined {
  const field = parseAutoSearchMetadata(editor.details.getFormDetails(formNo)?.scanMetadata ?? '')
  const { group } = formView(editor.details, formNo)
  if (rows.all.length <= fewest && !field && !group) return undefined
  const inForce = document.createElement('div')
  const sidePanel = sidePanelOf(editor, formNo)
  const box = new ZynAutoSearchBox({
    rows,
    list,
    wordsOf,
    field,
    until,
    ...(group ? { id: 'ZynSearch_Search', label: text.searchProduct } : { label: field ? undefined : text.findInList }),
    typed: editor.search?.formNo === formNo ? editor.search.typed : '',
    remember(typed) {
      editor.search = { formNo, typed }
    },
    version: () => editor.rows.version(formNo),
    beside: () => sidePanel.drawOption(),
  })
  const redraw = (): void => {
    box.draw()
    const chips = sidePanel.drawInForce()
    render(chips.length ? html`<div class="chips inForce">${chips}</div>` : null, inForce)
  }
  let filtered: { rows?: readonly RecordRow[]; all: FilteredRow[] } = { all: [] }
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
  return { search: box.element, inForce }
}

/** What is chosen there holds as long as the record is open. */
function sidePanelOf(editor: Editor, formNo: number): ZynSidePanelContainer {
  const { details, sidePanels, left } = editor
  const known = sidePanels.get(formNo)
  if (known) return known
  const layout = {
    get columns() {
      return formColumns(editor, formNo)
    },
  }
  const sidePanel = new ZynSidePanelContainer({ details, form: String(formNo), layout, until: left })
  sidePanels.set(formNo, sidePanel)
  void sidePanel.panel.begin()
  return sidePanel
}
