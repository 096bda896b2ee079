import { html, nothing, render } from 'lit'
import { keyed } from 'lit/directives/keyed.js'
import arrow from 'lucide-static/icons/arrow-left.svg?raw'
import ellipsis from 'lucide-static/icons/ellipsis.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { PopupOptions } from '../../core/frame/popups/PopupOptions.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { Editor } from '../Editor.ts'
import { pendingPress } from '../order/order.ts'
import { pressButton } from '../order/runOrder.ts'
import { text } from '../texts.ts'
import { barOn, idOf, ruledButton } from './formButtons.ts'
import { type OfferedButton, offeredButtons } from './offeredButtons.ts'

/** What the form on screen offers: the way on in the middle, the way back on its left. None while there is nothing on screen. */
export function drawButtons(editor: Editor): Content {
  const offered = offeredButtons(editor)
  const find = (...names: OfferedButton['name'][]) => names.flatMap((name) => offered.find((one) => one.name === name) ?? [])[0]
  const [back, on, add] = [find('Previous', 'Cancel'), find('Done', 'Next', 'Finish', 'Save'), find('Add')]
  // Whoever wants to give up the whole record goes back to its first form.
  const others = offered.filter((one) => ![back, on, add].includes(one) && one.name !== 'Cancel')
  if (!offered.length) return null
  const nothing = html`<span></span>`
  // Another form has other buttons: a new button must not take over the focus of the one before, or a key would press it.
  const buttons = html`<div class="three-columns spaced">
    ${back ? drawButton(editor, back, back.name === 'Previous' ? icon(arrow) : undefined) : nothing}
    ${on ? drawButton(editor, on) : nothing}
    ${others.length ? drawMenu(editor, add ? [add, ...others] : others) : add ? drawButton(editor, add, icon(plus)) : nothing}
  </div>`
  return html`${keyed(editor.place, buttons)}`
}

/** Page scripts find the button by its id, and may have hidden or disabled it. */
function drawButton(editor: Editor, offered: OfferedButton, drawing?: Node): Content {
  const { name, title, press } = offered
  const isMain = name !== 'Cancel' && !drawing
  const isPending = pendingPress(editor.order)?.event === press.event
  const run = (): void => pressButton(editor, press)
  const content = html`${drawing}<span>${title}</span>`
  const ruled = ruledButton(editor, offered)
  if (!ruled)
    return html`<button id=${idOf(editor, offered) ?? nothing} class="button ${isMain ? 'primary' : ''} ${drawing ? 'upright' : ''}"
      aria-busy=${isPending} @click=${run}>${content}</button>`
  ruled.classList.add('button')
  ruled.classList.toggle('primary', isMain)
  ruled.classList.toggle('upright', drawing !== undefined)
  ruled.ariaBusy = String(isPending)
  ruled.onclick = run
  render(content, ruled)
  return ruled
}

/** Delete and other rare buttons don't lie at the thumb. Those for which an object has rules are there all the same. */
function drawMenu(editor: Editor, buttons: readonly OfferedButton[]): Content {
  const show = ({ currentTarget }: Event): void => {
    const options = buttons.flatMap((button) => {
      const bar = barOn(editor, button)
      const { name, title, press } = button
      const option = { text: title, disabled: bar === 'disabled', run: () => pressButton(editor, press) }
      return bar === 'hidden' ? [] : [{ ...option, ...(name === 'Delete' && { icon: icon(trash), style: 'bad' }) }]
    })
    if (options.length) new PopupOptions(text.moreActions, options).show(editor.left, currentTarget as Element)
  }
  const ruled = buttons.filter((button) => ruledButton(editor, button)).map((button) => drawButton(editor, button))
  return html`<div><button class="button" aria-label=${text.moreActions} @click=${show}>${icon(ellipsis)}</button><div hidden>${ruled}</div></div>`
}
