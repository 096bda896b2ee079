import { html, render } from 'lit'
import { openPopup } from '../../kit/popup.ts'

/** Where a phone would show something of its own: a message, and buttons by what each stands for. */
export const ask = (name: string, message: string, choices: Record<string, string>): Promise<string> =>
  new Promise((resolve) => {
    const box = document.createElement('div')
    box.className = 'popup_container'
    box.role = 'dialog'
    box.ariaLabel = name
    const answer = (result: string) => (): void => {
      close()
      resolve(result)
    }
    render(
      html`<div class="popup_title">${message}</div>
        <div class="list">
          ${Object.entries(choices).map(([title, result]) => html`<button class="row short" @click=${answer(result)}>${title}</button>`)}
        </div>`,
      box,
    )
    const close = openPopup(box, { glass: 'bgGlass', urgent: true })
  })
