import { render } from 'lit'
import { watchNetwork } from '../../bridges/phone/network.ts'
import type { Field } from '../objects/record/FormDataModel.ts'
import { afterPress } from './afterPress.ts'
import type { Descriptor } from './Descriptor.ts'
import type { FieldContext } from './FieldContext.ts'
import { FieldEntry } from './FieldEntry.ts'
import { kindOf } from './kinds.ts'
import { ledTo } from './layout/focusToNextWidget.ts'
import { toNextField } from './toNextField.ts'
import { createErrorPlace, ZynCustomInput } from './widgets/ZynCustomInput.ts'

let drawn = 0

/** An element for the whole life of the form, drawn again when this field changes and never because of another. */
export function drawField(field: Descriptor, context: FieldContext): HTMLElement {
  const { model, isViewed, until } = context
  const { id, label } = field
  const kind = kindOf(field)
  const entry = new FieldEntry(field, context, kind)
  const inputId = kind.inputId?.(field) ?? id
  const number = ++drawn
  const errorPlace = isViewed ? undefined : createErrorPlace(number)
  const element = document.createElement('div')
  element.className = `field ${label ? 'zynCustomInputPanel' : 'zynCustomInputPanel-noLabel'}`
  element.classList.toggle('half', kind.isShort?.(field) ?? false)

  let shown: Field | undefined
  let isDrawing = false
  const draw = (state: Field, isTyped = entry.isTyping): void => {
    // A part that had the focus is left when it is taken out, which may change the field once more: that waits for the end of this drawing.
    if (isDrawing) {
      queueMicrotask(() => until.aborted || draw(model.get(id), isTyped))
      return
    }
    const [input, mark] = [kind.draw(field, state, entry), kind.mark?.(field, state, entry)]
    isDrawing = true
    try {
      render(ZynCustomInput({ number, inputId, label, labelStyle: kind.labelStyle, input, mark, errorPlace }), element)
    } finally {
      isDrawing = false
    }
    nameInput(element, number, inputId)
    element.hidden = field.hidden || !state.visible
    const isLocked = entry.isLocked(state)
    element.classList.toggle('locked', isLocked)
    element.classList.toggle('required', field.required && !isLocked)
    element.querySelector('[fieldid]')?.classList.toggle('disabled-field', isLocked)
    if (errorPlace && state.error !== (shown?.error ?? '')) markError(element, errorPlace, state.error)
    // A value that the server or a script has put here must not be missed.
    if (shown && shown.value !== state.value && !isTyped) {
      element.classList.add('filled')
      if (!entry.isTouched) selectFound(element)
    }
    shown = state
  }
  let isLeft = false
  const redraw = (state: Field): void => {
    if (isLeft && kind.grows) {
      // The value counts at once, also for scripts, but what the user presses now must not slip from under his finger.
      element.querySelector(`[id="${id}.hidden"]`)?.setAttribute('value', state.value)
      const { isTyping } = entry
      afterPress(() => until.aborted || draw(model.get(id), isTyping))
    } else draw(state)
  }
  const noteLeaving = (): void => {
    isLeft = true
    setTimeout(() => (isLeft = false))
  }
  for (const end of ['blur', 'focusout']) element.addEventListener(end, noteLeaving, { capture: true })
  element.addEventListener('animationend', () => element.classList.remove('filled'))
  element.addEventListener('focusout', (event) => leave(event, element, entry))
  element.addEventListener('keydown', toNextField)
  element.addEventListener('click', followLabel)
  model.watch(id, redraw, until)
  if (kind.needsNetwork) watchNetwork(() => redraw(model.get(id)), until)
  draw(model.get(id))
  return element
}

/** A value that comes while its user is there already, and has typed nothing yet, gives way to his first key: no "5" behind a "1". */
function selectFound(element: Element): void {
  const { activeElement } = document
  if (activeElement instanceof HTMLInputElement && element.contains(activeElement)) activeElement.select()
}

/**
 * Two records can stand side by side, and their fields may have the same ids. An input is named by the label beside it, whichever the
 * browser finds first.
 */
function nameInput(element: Element, number: number, inputId: string): void {
  const input = element.querySelector(`[id="${inputId}"]:is(input:not([type="radio"], [type="hidden"], [aria-label]), textarea, select)`)
  input?.setAttribute('aria-labelledby', `lblFormField_${number}`)
}

/** The same for whoever taps a label. */
function followLabel(event: MouseEvent): void {
  const label = (event.target as Element).closest('label')
  const own = label && (event.currentTarget as Element).querySelector<HTMLElement>(`[id="${label.htmlFor}"]`)
  if (!own || !label.control || label.control === own) return
  event.preventDefault()
  if (own.matches('[type="checkbox"], [type="radio"]')) own.click()
  else own.focus()
}

function markError(element: Element, { lastElementChild: message }: Element, error: string): void {
  message!.textContent = error
  element.classList.toggle('error', error !== '')
  const input = element.querySelector('[fieldid]')
  input?.setAttribute('aria-invalid', String(error !== ''))
  input?.setAttribute('aria-describedby', message!.id)
}

/** Signs that an input changes by itself: line ends, and the case of what is chosen from a list. */
const bare = (value: string): string => value.replace(/\s/g, '').toLowerCase()

function leave({ target, relatedTarget }: FocusEvent, element: Element, entry: FieldEntry): void {
  const left = target as HTMLInputElement
  // Another window came before this one, or the user has gone to another part of this field.
  if (left === document.activeElement || element.contains(relatedTarget as Node | null)) return
  const written = entry.textOf(entry.value)
  const isOwn = left.matches(':is(input, select, textarea)[fieldid]:not([type="checkbox"])')
  // Scripts of the page set the value of an input and then let it lose the focus.
  if (isOwn && bare(left.value) !== bare(written)) entry.type(left.value)
  // It was read already: from now on it stands there as it is kept, "1250" for "1,250".
  else if (isOwn && written.trimEnd() !== entry.value.trimEnd()) left.value = entry.value
  if (!ledTo.delete(left) || entry.isTouched) entry.done()
}
