import { debug } from '../../../kit/log.ts'

let winScrollTop = 0
let blurCompleted = true
const isTextBox = (target: EventTarget | null): boolean => target instanceof Element && target.matches('input, select, textarea')

/**
 * When the keyboard closes, some web views leave the page pushed up. After the last text or list box the page goes back to where it stood
 * before the first of them was touched.
 */
export function mendPageAfterTyping(): void {
  document.addEventListener('focusin', ({ target }) => {
    if (!isTextBox(target)) return
    if (blurCompleted) winScrollTop = scrollY
    blurCompleted = false
  })
  document.addEventListener('focusout', ({ target, relatedTarget }) => {
    if (!isTextBox(target) || isTextBox(relatedTarget)) return
    blurCompleted = true
    debug(`onBlur Done!!! winScrollTop[${winScrollTop}]`)
    setTimeout(() => {
      if (blurCompleted && isPushedUp()) scrollTo(0, winScrollTop)
    }, 100)
  })
}

/** Without a keyboard or a zoom, what is seen begins where the window begins. */
const isPushedUp = (): boolean => visualViewport?.scale === 1 && visualViewport.offsetTop > 0
