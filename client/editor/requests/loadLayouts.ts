import { createNewWizardObjDetails } from '../../objects/details/objectForms.ts'
import type { Editor } from '../Editor.ts'

/** What the server says of the object and its forms; what lies on the device isn't asked for again. False: the user knows why there is none. */
export async function loadLayouts(editor: Editor): Promise<boolean> {
  const { entry, ways, mode, keys, left } = editor
  const layouts = await createNewWizardObjDetails({ object: entry.object, editor: ways.kind, record: { keys, mode }, until: left })
  editor.layouts = layouts ?? editor.layouts
  return layouts !== undefined
}
