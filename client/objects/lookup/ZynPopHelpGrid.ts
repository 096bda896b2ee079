import { html, render } from 'lit'
import { checkMark } from '../../../kit/inputs/checkMark.ts'
import { markWords } from '../../../kit/texts/markWords.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { getDisplayLabelForPophelp } from '../titles/displayLabel.ts'
import { isFigure, shownColumns, valueColumn } from './lookupColumns.ts'
import type { PophelpInfoRequest } from './lookupRows.ts'
import type { LookupFace } from './MZynPopHelp.ts'

/** For the browser: a column for each value. A double click chooses a row, and so does a click on its box. */
export function ZynPopHelpGrid(lookup: PophelpInfoRequest): LookupFace {
  const element = Object.assign(document.createElement('div'), { className: 'rows' })
  const table = Object.assign(document.createElement('table'), { className: 'table', role: 'grid' })
  const [head, body] = [table.createTHead(), table.createTBody()]
  element.append(table)
  const isAmount = (row: LookupRow, column: string): boolean => column !== valueColumn(lookup, row) && isFigure(row[column]!)
  const drawHead = (row: LookupRow, columns: readonly string[]): void => {
    const names = columns.map((name) => html`<th class=${isAmount(row, name) ? 'amount' : ''}>${getDisplayLabelForPophelp(name)}</th>`)
    render(html`<tr><th></th>${names}</tr>`, head)
  }
  const isOnBox = ({ target }: MouseEvent): boolean => (target as Element).closest('td')?.cellIndex === 0
  return {
    element,
    body,
    drawRow(row: LookupRow, words) {
      const columns = shownColumns(lookup, row)
      if (!head.rows.length) drawHead(row, columns)
      const line = document.createElement('tr')
      line.insertCell().append(checkMark())
      for (const column of columns) {
        const cell = Object.assign(line.insertCell(), { textContent: row[column]! })
        cell.classList.toggle('amount', isAmount(row, column))
      }
      markWords(line, words)
      return line
    },
    chooses: (event) => (event.type === 'click') === isOnBox(event),
  }
}
