import { ZynAlert } from '../core/frame/ZynAlert.ts'
import { ContentCache } from '../device/caches/ContentCache.ts'
import { waitingAttachments } from './attachments.ts'
import { forgetAttachments } from './syncAttachment.ts'
import { text } from './texts.ts'

/** Attachments that the server doesn't take would wait here for good: their user hears why, and may delete them. */
export async function settleRefusedFiles(): Promise<void> {
  for (const { local_id, file_name, refusal } of await ContentCache.refused(waitingAttachments())) {
    const question = [text.fileRefused, refusal ? `${file_name}: ${refusal}` : file_name, text.deleteFile]
    if (!(await ZynAlert.confirmLoss(question.join('\n'), text.delete, text.keep))) continue
    if (await forgetAttachments([local_id])) await ContentCache.remove([local_id])
    else await ZynAlert.showAlert(text.notDeleted)
  }
}
