/*
 * Offers to show the brand of a row, and hands on what the viewer logged. The option exists only
 * in the form of brands and for a row with a document id; running it waits for the log, ticks the
 * row and lets the object's script answer.
 */
import presentation from 'lucide-static/icons/presentation.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ViewerLog } from '../../collab/detailing/MediaPlayer.ts'
import { text } from '../../collab/texts.ts'
import type { RecordOption } from '../../objects/actions/recordOptions.ts'
import type { Editor } from '../Editor.ts'
import { applyScriptAnswer } from '../order/applyScriptAnswer.ts'
import { scriptCall } from '../order/scriptCall.ts'
import { tick } from './choice/drawBox.ts'
import { isBrands } from './formView.ts'

/** Shows the brand of a row to the customer. */
export function presentOption(editor: Editor, formNo: number, domID: string): RecordOption[] {
  // For other forms the empty row leaves the id empty, and so there is no option.
  const row = isBrands(editor.details, formNo) ? editor.model.buildRowMap(formNo, domID) : {}
  const { brand_doc_id: id = '', brand_doc_type: type = '', brand, brand_name: name = brand ?? '' } = row
  if (!id.trim()) return []
  const run = async (): Promise<void> => {
    // Loaded only when the option is run.
    const { playVideo } = await import('../../collab/detailing/MediaPlayer.ts')
    const shown = await playVideo({ id: id.trim(), type: type.trim(), name }, editor.left)
    const log = await shown?.log
    // The showing may take long: by now the record may have been left, or be open only for
    // viewing, and then nothing may change in it.
    if (log && !editor.left.aborted && editor.mode !== 'V') onUsageData(editor, formNo, domID, log)
  }
  return [{ title: text.present, icon: () => icon(presentation), forSeveral: false, isGrave: false, run }]
}

/** What was shown belongs to the visit, and the object's script may note how long. */
function onUsageData(editor: Editor, formNo: number, domID: string, log: ViewerLog): void {
  // The row is ticked even where no script takes the log.
  tick(editor, formNo, domID, true)
  const call = {
    ...scriptCall(editor, `Detail${formNo}.${domID}.select`),
    field: '',
    happened: 'usagedata',
    value: JSON.stringify(log),
  } as const
  const answer = editor.script?.itemchangeData(call)
  if (answer) applyScriptAnswer(editor, { form: formNo, domID }, answer)
}
