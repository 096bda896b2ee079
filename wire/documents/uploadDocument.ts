import type { Exchange } from '../exchange.ts'

/** A file for a field of an open record. The answer is the name by which the server knows it: the value of that field. */
export const uploadDocument: Exchange<{ file: File; object: string; editorId: string }, string> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  content({ file }) {
    const form = new FormData()
    form.set('fileUpload', file)
    return form
  },
  parameters: ({ object, editorId }) => ({ ACTION: 'UPLOAD_DOCUMENT', OBJ_NAME: object, EDITOR_ID: editorId }),
  read(text) {
    const name = text.trim()
    // Whatever else answers here, a guest network for one, has not kept the file.
    if (!name || name.startsWith('<')) throw new Error('No name of a document.')
    return name
  },
}
