/*
 * Puts a question to the user in a popup and promises the answer as text. Both exported functions
 * hand `show` a template, which gets a callback that closes the box and settles the promise.
 * Choices resolve with the result of the button pressed, while typed text is rejected when it is
 * empty.
 */
import { html, render, type TemplateResult } from 'lit'
import { openPopup } from '../../kit/popups/popup.ts'

type Answer = (result: string) => void

/** Where a phone would show something of its own: a message, and buttons by what each stands for. */
export const ask = (name: string, message: string, choices: Record<string, string>): Promise<string> =>
  show(
    name,
    message,
    (answer) => html`
      <div class="list">
        ${Object.entries(choices).map(([title, result]) => html`<button class="row short" @click=${() => answer(result)}>${title}</button>`)}
      </div>`,
  )

/** The same for what a phone would read by itself, or hear; stopped, it gives what it has by then. */
export async function askText(name: string, message: string, until?: AbortSignal): Promise<string> {
  // Without `preventDefault` the browser would submit the form itself and load the page anew,
  // losing the box and its promise.
  const enter = (answer: Answer) => (event: SubmitEvent) => {
    event.preventDefault()
    answer(String(new FormData(event.target as HTMLFormElement).get('text')))
  }
  const text = await show(
    name,
    message,
    (answer) => html`
      <form class="popup_content" @submit=${enter(answer)}>
        <div class="fields">
          <div class="field"><input id="standinText" name="text" autocomplete="off"><label for="standinText">Text</label></div>
        </div>
        <div class="popup_panel">
          <button type="button" class="button" @click=${() => answer('')}>Cancel</button>
          <button class="button primary">OK</button>
        </div>
      </form>`,
    until,
  )
  // Cancel answers with an empty text, so it ends like OK on an empty field, or a stop before
  // anything was typed.
  if (!text) throw 'cancelled'
  return text
}

const show = (name: string, message: string, inside: (answer: Answer) => TemplateResult, until?: AbortSignal): Promise<string> =>
  new Promise((resolve) => {
    const box = document.createElement('div')
    box.className = 'popup_container'
    box.role = 'dialog'
    box.ariaLabel = name
    // `close` is assigned only further down; that works because an answer comes from a later
    // click, submit or abort.
    const answer: Answer = (result) => {
      close()
      resolve(result)
    }
    render(html`<div class="popup_title">${message}</div>${inside(answer)}`, box)
    const close = openPopup(box, { glass: 'bgGlass', urgent: true })
    until?.addEventListener('abort', () => answer(box.querySelector('input')?.value ?? ''), { once: true })
  })
