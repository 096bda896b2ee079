/*
 * Draws a sheet with all questions in collapsible groups and hands the chosen one to its caller.
 * The name of the open group is the whole state: a press on a header changes it and draws the box
 * again. A choice, the check button and the popup's dismissal all end the same signal, which
 * closes the popup.
 */
import { html, render, type TemplateResult } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import type { IntentDefinition } from '../../../wire/assistant/intents.ts'

/** Everything that can be asked, in its groups; one of them is open at a time. */
export function openSelectionList(
  intents: readonly IntentDefinition[],
  choose: (intent: IntentDefinition) => void,
  until: AbortSignal,
): void {
  // A Set keeps the order of first appearance, so the group of the first question stands on top
  // and is open at the start. Without questions, open is undefined.
  const groups = [...new Set(intents.map(({ INTENT_GROUP }) => INTENT_GROUP))]
  const box = Object.assign(document.createElement('section'), { className: 'sheet lookup', role: 'dialog', ariaLabel: 'All questions' })
  const shown = endingWith(until)
  const onDone = (): void => shown.abort()
  let open: string | undefined = groups[0]

  const drawQuestion = (intent: IntentDefinition): TemplateResult => {
    // The sheet is closed before the caller hears of the choice, so whatever choose opens doesn't
    // compete with it.
    const onSelectionChange = (): void => {
      onDone()
      choose(intent)
    }
    return html`<button type="button" class="row short suggest-item" @click=${onSelectionChange}><span>${intent.INVOC_DESCR}</span></button>`
  }
  const drawGroup = (name: string): TemplateResult => {
    const isOpen = name === open
    const toggle = (): void => {
      // Pressing the open group closes it and leaves none open.
      open = isOpen ? undefined : name
      draw()
      // A long group above it has just closed.
      box.querySelector('.groupBox.open')?.scrollIntoView({ block: 'start' })
    }
    return html`<section class="groupBox ${isOpen ? 'open' : ''}">
      <h2 class="groupBoxHeaderPnl">
        <button type="button" class="groupBxTgglBtn" aria-expanded=${isOpen} @click=${toggle}>
          <span class="groupBxHeaderLbl">${name || 'Others'}</span>${icon(chevronDown)}
        </button>
      </h2>
      <div class="groupBoxVPnl list">${isOpen ? intents.filter(({ INTENT_GROUP }) => INTENT_GROUP === name).map(drawQuestion) : null}</div>
    </section>`
  }
  const draw = (): unknown =>
    render(
      html`<div class="sheet-head">
          <h2>All questions</h2>
          <button type="button" class="button vek-cancel" aria-label="Done" @click=${onDone}>${icon(check)}</button>
        </div>
        <div class="rows groups">${groups.map(drawGroup)}</div>`,
      box,
    )
  // The box has its content before the popup shows it.
  draw()
  openPopup(box, { glass: 'bgGlass', dismiss: onDone, outside: true, until: shown.signal })
}
