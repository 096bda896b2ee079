import { html } from 'lit'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'

/**
 * Two buttons that also take the keys Y and N. Scanners type a whole code and press Enter: that must not press the button that has the
 * focus, so what was typed before the Enter is the answer.
 */
export function drawYesNo(label: string, answer: (text: string) => void): Content {
  let typed = ''
  const press = (event: KeyboardEvent): void => {
    const { key } = event
    if (key.length === 1 && key !== ' ') {
      typed += key.toUpperCase()
      const group = event.currentTarget as HTMLElement
      const named = group.querySelector<HTMLElement>(`[value="${CSS.escape(typed)}"]`) ?? group
      named.focus()
    }
    const isButton = event.target instanceof HTMLButtonElement
    if (key !== 'Enter' || (isButton && !typed)) return
    event.preventDefault()
    answer(typed)
    typed = ''
  }
  const button = (value: string, words: string): Content =>
    html`<button class="button" type="button" value=${value} @click=${() => answer(value)}>${words}</button>`
  return html`<div class="answersYesNo" role="group" tabindex="-1" aria-label=${label} @keydown=${press}>
    ${button('Y', text.yes)}${button('N', text.no)}
  </div>`
}
