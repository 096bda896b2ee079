import { createNewWizardObjDetails } from '../../objects/details/objectForms.ts'
import type { Editor } from '../Editor.ts'

/**
 * Loads the description of the object and the layouts of its forms, from the device where they are kept. False when that failed, and
 * the user knows why.
 */
export async function loadLayouts(editor: Editor): Promise<boolean> {
  const { entry, ways, mode, keys, left } = editor
  const layouts = await createNewWizardObjDetails({ object: entry.object, editor: ways.kind, record: { keys, mode }, until: left })
  editor.layouts = layouts ?? editor.layouts
  return layouts !== undefined
}
