import { documentPath } from '../../../wire/documents/documentPath.ts'
import { session } from '../../core/session.ts'
import { ContentPlugin } from '../documents/ContentPlugin.ts'
import { onlineEdition } from '../documents/mainEdition/onlineEdition.ts'
import { openForm } from '../documents/openForm.ts'

export interface PictureManner {
  /** What the server calls the picture, and the record under which a first one is kept. */
  documentType: string
  record: string
  /** Hears the id of the document; an empty one when there is no picture any more. */
  chosen(image: string): void
  until: AbortSignal
}

/** Lets the user choose a picture, or change the one that is there. What was shown until now stays on the server: he may still cancel. */
export function choosePicture(image: string, { documentType, record, chosen, until }: PictureManner): void {
  const { hostUrl } = session.server
  const plugin = new ContentPlugin(onlineEdition)
  plugin.init({
    OBJ_NAME: 'colab_post_client',
    REF_SERIES: 'COLPST',
    REF_ID: image || record,
    IS_HOSTED_MODE: session.hostedMode,
    HOST_URL: hostUrl,
    DOC_TYPE: documentType,
    SWIPE_NAVIGATION: false,
    CONTENT_TYPE: ['IMAGE'],
    MULTIPLE_FILE_SELECTION: false,
    MAX_ALLOWED: 1,
  })
  plugin.onDone = ({ action, document }) => chosen(action === 'DELETE' ? '' : (document?.id ?? ''))
  if (image)
    plugin.setPluginData({
      fileUrl: `${hostUrl}${documentPath(image, 'png')}`,
      fileName: '',
      fileExt: 'png',
      docId: image,
      docType: 'Circle Image',
    })
  openForm(image ? plugin.getEditUI() : plugin.getAddUI(), until)
}
