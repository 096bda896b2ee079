import type { Descriptor } from '../../fields/Descriptor.ts'
import { enterField, findEntry, isOpen } from '../../fields/enterField.ts'
import type { Editor, Shown } from '../Editor.ts'
import { configureScanInput } from '../order/configureScanInput.ts'
import { enterValue } from '../order/enterValue.ts'
import { pressButton } from '../order/runOrder.ts'
import { createScanInput } from './createScanInput.ts'
import type { ScanInput } from './ScanInput.ts'

/** Scanning fills in the fields of a row as if they were typed. */
export function drawScanInput(
  editor: Editor,
  { formNo }: Extract<Shown, { kind: 'form' }>,
  fields: readonly Descriptor[],
  until: AbortSignal,
): ScanInput | undefined {
  const scan = createScanInput(editor, formNo, 'INPUT', {
    fill(name, value) {
      const field = fields.find((one) => one.name === name)
      // Scales say more than a form has fields for.
      if (!field) return true
      const entry = field.lookup && findEntry(field.id)
      // A server that is asked what follows from the code may leave its name to the list.
      if (entry && isOpen(entry)) enterField(field.id, value)
      else enterValue(editor, field.id, value)
      return true
    },
    finished() {
      const next = configureScanInput(editor.details, formNo, editor.details.hasSeveralRows(formNo))
      if (next) pressButton(editor, { event: next === 'scan' ? 'done' : next })
      else scan?.element.closest('.page')?.querySelector<HTMLElement>('.outerFooter .primary')?.focus()
      return false
    },
    until,
  })
  return scan
}
