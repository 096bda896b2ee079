import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { openFields } from '../place/openFields.ts'
import { chooseRow } from '../rows/choice/chooseRow.ts'
import { confirmAtOnce } from '../rows/choice/confirmAtOnce.ts'
import { choiceMode } from '../rows/choice/offerRows.ts'
import type { FeedsManager } from '../rows/FeedsManager.ts'
import { text } from '../texts.ts'
import { createScanInput } from './createScanInput.ts'
import type { ScanInput } from './ScanInput.ts'
import { scansInRows } from './scansInRows.ts'

/**
 * Each scan leaves fewer of the rows that a form offers. The one that is left is chosen and filled in, and the next can be scanned; where
 * several are left, the user taps one.
 */
export function filterByMapping(
  editor: Editor,
  formNo: number,
  rows: FeedsManager,
  list: HTMLElement,
  elementOf: (domID: string) => HTMLElement | undefined,
  until: AbortSignal,
): ScanInput | undefined {
  let left = rows.all
  const begin = (): void => {
    left = rows.all
    rows.narrow('scan')
  }
  const find = (field: string, value: string): readonly RecordRow[] => {
    const among = (write: (code: string) => string) =>
      left.filter(({ fields }) => write(fields.get(field)?.value.trim() ?? '') === write(value.trim()))
    const exact = among(String)
    // "A1" and "a1" may be two.
    return exact.length ? exact : among((code) => code.toLowerCase())
  }
  const scan = createScanInput(editor, formNo, 'MAPPING', {
    begin,
    takes: (field, value) => find(field, value).length > 0,
    fill(field, value) {
      const found = find(field, value)
      if (!found.length) return false
      left = found
      const ids = new Set(found.map(({ domID }) => domID))
      rows.narrow('scan', ({ domID }) => ids.has(domID))
      return true
    },
    finished() {
      const [row, ...others] = left
      if (!row) return false
      if (others.length) {
        // The search of the list may hide some of them.
        rows.bringOut(...left.map(({ domID }) => domID))
        return text.tapOne
      }
      chooseRow(editor, formNo, row.domID, true)
      confirmAtOnce(editor, formNo, row.domID)
      // The others come back first: above the row they would push it out of sight.
      begin()
      const first = elementOf(row.domID)?.querySelector<HTMLElement>('[fieldid]:not([readonly], :disabled)')
      if (!first && openFields(editor, row.domID).length) {
        // The row opens for its fields. As long as the scanner has the focus, none of them takes it.
        scan?.element.querySelector('input')?.blur()
        pressButton(editor, { event: 'open', form: formNo, row: row.domID })
      }
      first?.focus()
      // What is typed now takes the place of what was entered before.
      if (first instanceof HTMLInputElement) first.select()
      return true
    },
    until,
  })
  if (!scan) return undefined
  scansInRows(editor, formNo, list, scan)
  const focus = (): void => scan.focus()
  // The key that ends a quantity leads back to the scanner, else the next code would become the quantity of the next row.
  list.addEventListener('keydown', ({ key, target }) => {
    const row = (target as Element).matches('input') && (target as Element).closest('[data-row]')
    if (key === 'Enter' && row && !row.contains(document.activeElement)) focus()
  })
  // Once the list stands before the user.
  if (choiceMode(editor, formNo) === 'E') setTimeout(() => until.aborted || focus())
  return scan
}
