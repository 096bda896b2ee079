import uploadIcon from 'lucide-static/icons/upload.svg?raw'
import { isOnline } from '../../../bridges/phone/network.ts'
import { icon } from '../../../kit/icon.ts'
import { uploadFieldFile } from '../../../wire/documents/uploadFieldFile.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { text as frame } from '../../core/texts.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { text } from '../texts.ts'
import { drawFileBox } from './drawFileBox.ts'

/** A document that goes to the server as soon as it is chosen. */
export const upload: FieldKind = {
  name: 'upload',
  fits: ({ format }) => format === '[upload]',
  draw: (field, state, entry) =>
    drawFileBox(field, state, entry, { invitation: isOnline() ? text.chooseFile : text.needsNetwork, mayChoose, take: send }),
  needsNetwork: true,
  mark: (_, state, entry) => (entry.isLocked(state) ? null : icon(uploadIcon)),
}

/** Nobody is to look for a file that can't leave. */
function mayChoose(): boolean {
  if (!isOnline()) void ZynAlert.showAlert(frame.needsNetwork)
  return isOnline()
}

async function send(file: File, entry: FieldEntry): Promise<void> {
  const { record, until } = entry.context
  if (!record) return
  // By its ending the server knows what kind of document it is.
  if (!file.size || !/\.\w+$/.test(file.name)) {
    await ZynAlert.showAlert(text.noFile)
    return
  }
  const { object, editorId } = record
  const answer = await ask(uploadFieldFile(file), { object, editorId }, { busy: text.uploading, signal: until })
  if (answer.kind === 'reply') entry.choose(answer.reply)
  else if ('message' in answer) await ZynAlert.showAlert(answer.message)
}
