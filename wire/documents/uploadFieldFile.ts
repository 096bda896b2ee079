import type { Exchange } from '../exchange.ts'

/**
 * A file for a field of an open record. The answer is the name by which the server knows it: the value of that field. It ends as the name of the
 * file does, by which it is told from whatever else may answer here.
 */
export const uploadFieldFile = (file: File): Exchange<{ object: string; editorId: string }, string> => ({
  needs: 'proof',
  changes: 'once',
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  content() {
    const form = new FormData()
    form.set('fileUpload', file)
    return form
  },
  parameters: ({ object, editorId }) => ({ ACTION: 'UPLOAD_DOCUMENT', OBJ_NAME: object, EDITOR_ID: editorId }),
  read(text) {
    const name = text.trim()
    const [ending = ''] = /\.\w+$/.exec(file.name) ?? []
    if (!name || name.startsWith('<') || !name.toLowerCase().endsWith(ending.toLowerCase())) throw new Error('No name of a document.')
    return name
  },
})
