import type { Editor } from '../Editor.ts'
import { chooseRow } from '../rows/chooseRow.ts'
import type { ShownRow } from '../rows/getSubHeaderWidget.ts'
import { createScanInput } from './createScanInput.ts'
import type { ScanInput } from './ScanInput.ts'

/**
 * Each scan leaves fewer of the rows that a form offers. The one that is left is chosen and filled in, and the next can be scanned; where
 * several are left, the user taps one.
 */
export function filterByMapping(editor: Editor, formNo: number, rows: readonly ShownRow[], until: AbortSignal): ScanInput | undefined {
  let left = rows
  const leave = (some: readonly ShownRow[]): void => {
    left = some
    // The search among the rows hides them in its own way.
    for (const row of rows) row.element.classList.toggle('passedOver', !some.includes(row))
  }
  return createScanInput(editor, formNo, 'MAPPING', {
    begin: () => leave(rows),
    fill(field, value) {
      const codeIn = ({ domID }: ShownRow): string => editor.model.get(`Detail${formNo}.${domID}.${field}`).value
      const found = left.filter((row) => codeIn(row).toLowerCase() === value.toLowerCase())
      if (found.length) leave(found)
      return found.length > 0
    },
    finished() {
      const [row, ...others] = left
      if (!row || others.length) return false
      chooseRow(editor, formNo, row.domID, true)
      row.element.hidden = false
      const first = row.element.querySelector<HTMLElement>('[fieldid]')
      first?.focus()
      // What is typed now takes the place of what was entered before.
      if (first instanceof HTMLInputElement) first.select()
      return true
    },
    until,
  })
}
