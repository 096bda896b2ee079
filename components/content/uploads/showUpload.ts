import { ofUser } from '../../../kit/ofUser.ts'
import { readUploadStatus } from '../../../wire/documents/uploadStatus.ts'
import { UploadPanelComponent } from './UploadPanelComponent.ts'

/** One panel for all uploads, at the foot of whatever page is open. */
const panel = ofUser(
  () => document.body.appendChild(new UploadPanelComponent()),
  (shown) => shown.remove(),
)

export const showUpload = (status: string): void => panel().take(readUploadStatus(status))
