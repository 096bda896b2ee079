import type { Editor } from '../Editor.ts'
import type { OfferedButton } from './offeredButtons.ts'

/** The ways out of a form, and another row: the rules of an object find them by their ids, and hide or disable them. */
const ruled: readonly OfferedButton['press']['event'][] = ['next', 'previous', 'finish', 'add']

/** By record: the next one begins with buttons that no rule has touched. */
const kept = new WeakMap<Editor, { editorId: string; buttons: Map<string, HTMLButtonElement> }>()

/** The element of such a button, made once: what a rule has done to it holds whenever its user comes back to the form. */
export function ruledButton(editor: Editor, { name, press }: OfferedButton): HTMLButtonElement | undefined {
  const { editorId, formNo, entry } = editor
  if (!ruled.includes(press.event)) return undefined
  const known = kept.get(editor)
  const { buttons } = known?.editorId === editorId ? known : { buttons: new Map<string, HTMLButtonElement>() }
  kept.set(editor, { editorId, buttons })
  const key = `${name} ${formNo}`
  const button =
    buttons.get(key) ?? Object.assign(document.createElement('button'), { id: `${press.event}_${entry.object.name}_${formNo}` })
  buttons.set(key, button)
  return button
}

/** Whether a rule of the object keeps its user from this button. */
export function barOn(editor: Editor, offered: OfferedButton): 'hidden' | 'disabled' | undefined {
  const button = ruledButton(editor, offered)
  if (!button) return undefined
  const { display, visibility } = getComputedStyle(button)
  // Out of the page a button has no computed style.
  if (button.hidden || [display, button.style.display].includes('none') || visibility === 'hidden') return 'hidden'
  return button.disabled ? 'disabled' : undefined
}

/** The ids by which scripts find how a row ends, a list of rows, or a card. */
export function idOf({ place, entry }: Editor, { name, press }: OfferedButton): string | undefined {
  if (!('over' in place)) return undefined
  const { kind, formNo, before } = place
  const ofRow: Partial<Record<OfferedButton['name'], string>> = {
    Done: 'zynDataTbl-save',
    Cancel: 'zynDataTbl-cancel',
    Delete: 'zynDataTbl-delete',
  }
  const ofList: typeof ofRow = { ...ofRow, Done: `saveBtn_Ok_${formNo}`, Cancel: `cancelBtn_Ok_${formNo}` }
  return (kind === 'rows' ? ofList : before && ofRow)?.[name] ?? `${press.event}_${entry.object.name}_${formNo}`
}
