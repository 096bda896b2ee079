interface Text {
  value: string
  start: number | null
  end: number | null
}
const before = new WeakMap<EventTarget, Text>()

/** For "beforeinput": what stands in an input before a key, and what of it is selected. */
export function noteText({ target }: Event): void {
  const { value, selectionStart: start, selectionEnd: end } = target as HTMLInputElement
  before.set(target!, { value, start, end })
}

/**
 * Leaves in an input what `keep` lets stand of the typed text. A key that is refused changes nothing, not even the selection: what
 * comes next still takes the place of the old value. Otherwise the cursor stays before the text that it stood before.
 */
export function keepText(box: HTMLInputElement, known: string, keep: (typed: string, before: string) => string): void {
  const { value, start, end }: Text = before.get(box) ?? { value: known, start: null, end: null }
  before.delete(box)
  const typed = box.value
  const text = keep(typed, value)
  if (text === typed) return
  const cursor = Math.max(0, text.length - typed.length + (box.selectionEnd ?? 0))
  box.value = text
  if (text === value && start !== null) box.setSelectionRange(start, end)
  else box.setSelectionRange(cursor, cursor)
}
