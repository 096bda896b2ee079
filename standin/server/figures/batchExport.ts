import type { SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'

/** The charts of a page, picture by picture, and then the PDF of all of them. */
export const batchExport: SessionAnswers = {
  QCBatchExportPDFServlet({ visitor, values: { imgName, imgNameList = '' }, content }) {
    if (imgName === undefined) {
      const missing = imgNameList.split(',').find((name) => !visitor.files.has(name))
      return missing === undefined ? '' : errorReply.named('E', `There is no picture "${missing}".`)
    }
    if (!content?.length) return errorReply.named('E', `The picture "${imgName}" is empty.`)
    visitor.files.set(imgName, { content, type: 'image/png' })
    return ''
  },
}
