import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { findAttachments, recordsWithFiles } from '../queue/attachments.ts'
import { text } from '../texts.ts'
import { forgetAttachments } from './syncAttachment.ts'

/** Files that the server doesn't take, or that can't be found, would wait here for good: their user hears why, and may take them off the list. */
export async function settleRefusedFiles(): Promise<void> {
  for (const { local_id, file_name, refusal } of await findAttachments()) {
    if (refusal === undefined) continue
    const question = [text.fileRefused, refusal ? `${file_name}: ${refusal}` : file_name, text.deleteFile]
    if (!(await ZynAlert.confirmLoss(question.join('\n'), text.delete, text.keep))) continue
    if (await forgetAttachments([local_id])) await ContentCache.remove([local_id])
    else await ZynAlert.showAlert(text.notDeleted)
  }
  for (const { attachments, state, title } of recordsWithFiles()) {
    // Others may have come while a question stood there.
    const found = await ContentCache.recordsOf(attachments)
    const missing = attachments.filter((id) => !found.some(({ local_id }) => local_id === id))
    if (!missing.length) continue
    const question = `${text.filesMissing}\n${fillIn(text.forgetFiles, `${title} ${state.key}`)}`
    if ((await ZynAlert.confirmLoss(question, text.forget, text.keep)) && !(await forgetAttachments(missing)))
      await ZynAlert.showAlert(text.notDeleted)
  }
}
