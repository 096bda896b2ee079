import { session } from '../../core/session.ts'
import type { Keys } from '../../core/settings.ts'
import type { Editor } from '../Editor.ts'
import { barOn } from '../place/formButtons.ts'
import { type OfferedButton, offeredButtons } from '../place/offeredButtons.ts'
import { pressButton } from './runOrder.ts'

const buttons: Partial<Record<keyof Keys, OfferedButton['name']>> = {
  prev: 'Previous',
  next: 'Next',
  finish: 'Finish',
  done: 'Done',
  cancel: 'Cancel',
  deselect: 'Deselect',
}

/** Whoever scans has no hand free: a code with a word of the start page presses the button. Undefined when the form has no such button. */
export const findCommand = (editor: Editor, word: string): OfferedButton | undefined =>
  findNamed(editor, findNames(session.page.commands, word, Object.keys(buttons) as (keyof Keys)[]))

export function runCommand(editor: Editor, word: string): boolean {
  const button = findCommand(editor, word)
  if (button) pressButton(editor, button.press)
  return button !== undefined
}

const findNames = (words: Keys, word: string, known: readonly (keyof Keys)[]): OfferedButton['name'][] =>
  known.flatMap((key) => (words[key] === word ? (buttons[key] ?? []) : []))

const findNamed = (editor: Editor, names: readonly OfferedButton['name'][]): OfferedButton | undefined =>
  offeredButtons(editor).find((one) => names.includes(one.name) && !barOn(editor, one))

/**
 * A scan may have led its user to a quantity: such a word is none, and what stood there comes back. Or to a button, which its last key
 * would press, whatever the word was.
 */
export function listenToWords(editor: Editor, page: HTMLElement): void {
  let before = ''
  let typedOutside = ''
  const boxOf = ({ target }: Event): HTMLInputElement | undefined =>
    // Lists have to know for which row a code is meant.
    target instanceof HTMLInputElement && takesNumbers(target) && !target.closest('[data-row]') ? target : undefined
  const come = (event: Event): void => {
    before = boxOf(event)?.value ?? ''
  }
  const end = (event: KeyboardEvent): void => {
    if (event.key === 'Shift') return
    const isOutside = !(event.target as Element).matches('input, select, textarea')
    if (event.key !== 'Enter') {
      typedOutside = isOutside && event.key.length === 1 ? typedOutside + event.key : ''
      return
    }
    const box = boxOf(event)
    const word = isOutside ? typedOutside : (box?.value.trim() ?? '')
    typedOutside = ''
    const button = /\D/.test(word) ? findCommand(editor, word) : undefined
    if (!button) return
    event.preventDefault()
    event.stopPropagation()
    if (box) {
      box.value = before
      box.dispatchEvent(new Event('input', { bubbles: true }))
    }
    pressButton(editor, button.press)
  }
  page.addEventListener('focusin', come, { capture: true })
  page.addEventListener('keydown', end, { capture: true })
}

export const takesNumbers = (box: HTMLInputElement): boolean => box.inputMode === 'numeric' || box.inputMode === 'decimal'

/** The keys that every kind of record has in its forms of rows. */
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
    const button = repeat ? undefined : findNamed(editor, names)
    if (button) pressButton(editor, button.press)
    else if (hotKeys && isTyped) editor.place.above?.querySelector('input')?.focus()
  }
  document.addEventListener('keydown', listen, { signal: editor.left })
}
