import {
  createNewWizardObjDetails,
  followLayouts,
  hasLayout as isHere,
  type ObjectOpening,
  needLayout as waitFor,
} from '../../objects/details/objectForms.ts'
import type { Editor } from '../Editor.ts'

const openingOf = ({ entry, ways, mode, keys, left }: Editor): ObjectOpening => ({
  object: entry.object,
  editor: ways.kind,
  record: { keys, mode },
  until: left,
})

/** Loads the description of the object, from the device where it is kept. False when that failed, and the user knows why. */
export async function describeObject(editor: Editor): Promise<boolean> {
  const layouts = await createNewWizardObjDetails(openingOf(editor))
  editor.layouts = layouts ?? editor.layouts
  return layouts !== undefined
}

/** Waits for the layout of a form that is about to be shown. False when there is none to be had, and the user knows why. */
export const needLayout = async (editor: Editor, formNo: number): Promise<boolean> =>
  editor.layouts !== undefined && waitFor(editor.layouts, String(formNo), openingOf(editor))

/** As `needLayout`, without a word to the user. */
export const hasLayout = async (editor: Editor, formNo: number): Promise<boolean> =>
  editor.layouts !== undefined && isHere(editor.layouts, String(formNo), openingOf(editor))

/** Fetches the layouts of the other forms while the user is busy with the first; the one behind it comes first. */
export const loadLayouts = (editor: Editor): unknown =>
  editor.layouts && followLayouts(editor.layouts, String(editor.startForm ?? 1), openingOf(editor))
