import { logged } from '../../../kit/log.ts'
import { readScanMetadata } from '../../../wire/details/scanMetadata.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Editor, Shown } from '../Editor.ts'
import { enterValue } from '../order/enterValue.ts'
import { ScanInput } from './ScanInput.ts'

/** The scan input of a form whose fields are filled in by scanning. Without one, or where its description is broken, they are typed. */
export function drawScanInput(
  editor: Editor,
  { formNo, domID }: Extract<Shown, { kind: 'form' }>,
  fields: readonly Descriptor[],
  until: AbortSignal,
): ScanInput | undefined {
  if (editor.mode === 'V') return undefined
  const draw = (): ScanInput | undefined => {
    const metadata = readScanMetadata(editor.details.getFormDetails(formNo)?.scanMetadata ?? '')
    if (!metadata?.steps.INPUT.length) return undefined
    const scan = new ScanInput(metadata, 'INPUT', {
      // Scales say more than a form has fields for.
      fill: (name, value) => fields.some((field) => field.name === name) && enterValue(editor, `Detail${formNo}.${domID}.${name}`, value),
      finished: () => scan.element.closest('.page')?.querySelector<HTMLElement>('.outerFooter .primary')?.focus(),
      until,
    })
    return scan
  }
  const say = (error: string): void => void ZynAlert.showAlert(`Exception in ScanInput::parseScanCondition(Node)\n${error}`)
  return logged('ScanInput', 'parseScanCondition', draw, say)
}
