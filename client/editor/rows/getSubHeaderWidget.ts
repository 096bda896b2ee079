import { html, render } from 'lit'
import { plainText, readWords } from '../../../kit/plainText.ts'
import { columnsOf, type FilteredRow } from '../../feeds/filters/columns.ts'
import { ZynSidePanelContainer } from '../../feeds/filters/ZynSidePanelContainer.ts'
import { ZynSubHeader } from '../../objects/actions/ZynSubHeader.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'

/** A row of a form with its place on the page. */
export interface ShownRow {
  domID: string
  element: HTMLElement
}

/** A window holds about so many rows. */
const fewest = 10

/**
 * A search among the rows of a form, as they stand there, and its smart filter; null where all of them are seen at once. Both only hide
 * rows: they are kept, checked and sent like the others.
 */
export function getSubHeaderWidget(editor: Editor, formNo: number, shown: readonly ShownRow[], until: AbortSignal): HTMLElement | null {
  if (shown.length <= fewest) return null
  const { details, model, rows: record } = editor
  const rows = shown.map((row) => ({
    ...row,
    value: (field: string): string => model.get(`Detail${formNo}.${row.domID}.${field}` as FieldId).value,
  }))
  let words: string[] = []
  let isWanted: (row: FilteredRow) => boolean = () => true
  const hasError = ({ domID }: ShownRow): boolean => [...(record.get(formNo, domID)?.fields.values() ?? [])].some(({ error }) => error)
  const holds = (row: (typeof rows)[0]): boolean =>
    hasError(row) || (isWanted(row) && words.every((word) => plainText(row.element.textContent!).includes(word)))
  const show = (): void => {
    for (const row of rows) row.element.hidden = !holds(row)
  }

  const element = document.createElement('div')
  const sidePanel = sidePanelOf(editor, formNo)
  const bar = new ZynSubHeader({
    ...{ object: details.name, links: [], follow() {}, until },
    find(given = '') {
      words = readWords(given)
      show()
    },
    found: () => (words.length ? `${rows.filter(holds).length} / ${rows.length}` : ''),
    beside: () => sidePanel.drawOption(),
  })
  bar.element.classList.add('onPaper')
  const redraw = (): void => {
    bar.draw()
    const chips = sidePanel.drawInForce()
    render(html`${bar.element}${chips.length ? html`<div class="chips inForce">${chips}</div>` : null}`, element)
  }
  sidePanel.panel.take({
    ...{ all: rows, redraw },
    get found() {
      return rows.filter(holds).length
    },
    filter(test = () => true) {
      isWanted = test
      show()
    },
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
