import { session } from '../../core/session.ts'
import type { Keys } from '../../core/settings.ts'
import type { Editor } from '../Editor.ts'
import { barOn } from '../place/formButtons.ts'
import { type OfferedButton, offeredButtons } from '../place/offeredButtons.ts'
import { pressButton } from './runOrder.ts'

const buttons: Partial<Record<keyof Keys, OfferedButton['name']>> = {
  ...{ prev: 'Previous', next: 'Next', finish: 'Finish' },
  ...{ done: 'Done', cancel: 'Cancel', deselect: 'Deselect' },
}

/** Whoever scans has no hand free: a code with a word of the start page presses the button. False when the form has no such button. */
export const runCommand = (editor: Editor, word: string): boolean =>
  pressNamed(editor, findNames(session.page.commands, word, Object.keys(buttons) as (keyof Keys)[]))

const findNames = (words: Keys, word: string, known: readonly (keyof Keys)[]): OfferedButton['name'][] =>
  known.flatMap((key) => (words[key] === word ? (buttons[key] ?? []) : []))

function pressNamed(editor: Editor, names: readonly OfferedButton['name'][]): boolean {
  const button = offeredButtons(editor).find((one) => names.includes(one.name) && !barOn(editor, one))
  if (button) pressButton(editor, button.press)
  return button !== undefined
}

/** Those of the forms of rows, in every kind of record. */
const rowKeys = ['done', 'deselect', 'cancel'] as const

/**
 * The keys of the start page press buttons while the page is open. Where the editor has such keys itself, its user may also begin to type
 * at once: the page's input box takes that, unless he is in a field.
 */
export function listenToKeys(editor: Editor, page: HTMLElement): void {
  const listen = (event: KeyboardEvent): void => {
    const { target, key, keyCode, ctrlKey, altKey, metaKey, repeat, defaultPrevented } = event
    const isHere = target instanceof Element && page.isConnected && (target === document.body || page.contains(target))
    if (!isHere || defaultPrevented || ctrlKey || altKey || metaKey || !('over' in editor.place)) return
    const { hotKeys } = editor.ways
    const names = findNames(session.page.hotkeys, String(keyCode), [...rowKeys, ...(hotKeys ?? [])])
    const isTyped = key.length === 1 && key !== ' ' && !target.matches('input, select, textarea')
    // Browsers have uses of their own for such keys: pressed once too often, "Done" would load the page anew, and the record would be lost.
    if (names.length) event.preventDefault()
    // A key that is held down too long is meant once.
    if (names.length && !repeat) pressNamed(editor, names)
    else if (hotKeys && isTyped) editor.place.above?.querySelector('input')?.focus()
  }
  document.addEventListener('keydown', listen, { signal: editor.left })
}
