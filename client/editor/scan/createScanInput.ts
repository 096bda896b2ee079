/*
 * Builds the ScanInput of a form for one kind of steps from the form's scan description. The
 * caller's callbacks are passed on with `runCommand` added, so a scanned text is tried as a
 * command before it counts as an answer.
 */
import { logged } from '../../../kit/log.ts'
import { readScanMetadata, type ScanInputMode } from '../../../wire/details/scanMetadata.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Editor } from '../Editor.ts'
import { runCommand } from '../order/commands.ts'
import { ScanInput, type ScanUse } from './ScanInput.ts'

/** The scan input of a form. Where it has none, or one whose description is broken, its user types and taps. */
export function createScanInput(editor: Editor, formNo: number, kind: ScanInputMode, use: ScanUse): ScanInput | undefined {
  const { details, mode } = editor
  // Returns before the description is read, so a broken one raises no message in this mode.
  if (mode === 'V') return undefined
  const create = (): ScanInput | undefined => {
    const metadata = readScanMetadata(details.getFormDetails(formNo)?.scanMetadata ?? '')
    const runs = (word: string): boolean => runCommand(editor, word)
    // The spread stands first, so this `runCommand` wins over one from the caller.
    return metadata?.steps[kind].length ? new ScanInput(metadata, kind, { ...use, runCommand: runs }) : undefined
  }
  const say = (error: string): void => void ZynAlert.showAlert(`Exception in ScanInput::parseScanCondition(Node)\n${error}`)
  return logged('ScanInput', 'parseScanCondition', create, say)
}
