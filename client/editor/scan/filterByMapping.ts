import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { chooseRow } from '../rows/chooseRow.ts'
import { confirmAtOnce } from '../rows/confirmAtOnce.ts'
import type { FeedsManager } from '../rows/FeedsManager.ts'
import { createScanInput } from './createScanInput.ts'
import type { ScanInput } from './ScanInput.ts'

/**
 * Each scan leaves fewer of the rows that a form offers. The one that is left is chosen and filled in, and the next can be scanned; where
 * several are left, the user taps one.
 */
export function filterByMapping(
  editor: Editor,
  formNo: number,
  rows: FeedsManager,
  elementOf: (domID: string) => HTMLElement | undefined,
  until: AbortSignal,
): ScanInput | undefined {
  let left = rows.all
  return createScanInput(editor, formNo, 'MAPPING', {
    begin() {
      left = rows.all
      rows.narrow('scan')
    },
    fill(field, value) {
      const codeIn = ({ fields }: RecordRow): string => fields.get(field)?.value ?? ''
      const found = left.filter((row) => codeIn(row).toLowerCase() === value.toLowerCase())
      if (!found.length) return false
      left = found
      const ids = new Set(found.map(({ domID }) => domID))
      rows.narrow('scan', ({ domID }) => ids.has(domID))
      return true
    },
    finished() {
      const [row, ...others] = left
      if (!row || others.length) return false
      chooseRow(editor, formNo, row.domID, true)
      confirmAtOnce(editor, formNo, row.domID)
      const first = elementOf(row.domID)?.querySelector<HTMLElement>('[fieldid]')
      first?.focus()
      // What is typed now takes the place of what was entered before.
      if (first instanceof HTMLInputElement) first.select()
      return true
    },
    until,
  })
}
