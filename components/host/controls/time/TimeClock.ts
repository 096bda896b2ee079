/*
 * Lets a user set a time of day on a dial in a popup, first the hour and then the minute. The
 * constructor splits the 24-hour value into a number from 1 to 12 and a half of the day, draws the
 * box and opens it. Clicks and pointer moves change that state and draw the box anew from it. The
 * opener gets nothing until Done, which joins hour and half again, calls `take` and then closes;
 * Cancel and a dismissal close without `take`.
 */
import { html, render, type TemplateResult } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import { openPopup } from '../../../../kit/popups/popup.ts'

interface ClockOpening {
  /** What the time is of: the label of its field. */
  name: string
  /**
   * From 0 to 23, here and in `take`; the dial's 1 to 12 stays inside the class.
   */
  hour: number
  minute: number
  take(hour: number, minute: number): void
  closed(): void
}

export const twoDigits = (digits: string | number): string => String(digits).padStart(2, '0')
/**
 * At 30 degrees an hour, 12 lands on 360, the top of the dial.
 */
const hours = [12, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]
/** Each stands for a minute on the right of the dial and for the one across from it; 0 and 30 stand alone. */
const minits = Array.from({ length: 29 }, (_, place) => place + 1)

/** A dial over the page: first the hour, then the minute. */
export class TimeClock {
  readonly #box = Object.assign(document.createElement('section'), { className: 'popup_container clock', role: 'dialog' })
  readonly close: () => void
  private hhTimePopUp: number
  private mmTimePopUp: number
  private amPmTimePopUp: 'AM' | 'PM'
  private isHrsClick = true

  constructor(private readonly opening: ClockOpening) {
    const { name, hour, minute, closed } = opening
    // 0 and 12 both show as 12, and 15 as 3; only the half of the day keeps them apart.
    this.hhTimePopUp = hour % 12 || 12
    this.mmTimePopUp = minute
    this.amPmTimePopUp = hour < 12 ? 'AM' : 'PM'
    this.#box.ariaLabel = name
    this.#draw()
    // `dismiss` looks up `this.close` when it is called, so it can be named here before it is
    // assigned below.
    const close = openPopup(this.#box, { glass: 'bgGlass', outside: true, dismiss: () => this.close() })
    this.close = () => {
      close()
      closed()
    }
  }

  private hrsClicked(isHour = true): void {
    this.isHrsClick = isHour
    this.#draw()
  }

  /** The next thing to set is the minute. What had the focus is gone then. */
  private selectHH(hour: number): void {
    this.hhTimePopUp = hour
    this.hrsClicked(false)
    // Drawing is synchronous, so the pressed button in the head is already the one for the minute.
    this.#box.querySelector<HTMLElement>('.now [aria-pressed="true"]')!.focus()
  }

  private selectMM(minute: number): void {
    this.mmTimePopUp = minute
    this.#draw()
  }

  /** No finger hits one of sixty marks: the nearest counts, and follows the finger. */
  private turn(event: PointerEvent): void {
    // A press on a number is left to that button's own click; a drag that starts there still turns
    // the hand.
    const isNumber = event.type === 'pointerdown' && (event.target as Element).closest('button')
    // Moves with nothing pressed are mere hovering, and hours are set by their buttons alone.
    if (this.isHrsClick || !event.buttons || isNumber) return
    const { left, top, width, height } = (event.currentTarget as Element).getBoundingClientRect()
    // The horizontal distance comes first and the vertical one points up, so the angle is 0 at the
    // top and grows clockwise.
    const angle = Math.atan2(event.clientX - left - width / 2, top + height / 2 - event.clientY)
    // The left half of the dial has negative angles: straight left is -π/2, which gives -15 and,
    // with 60 added, minute 45. The remainder brings a full 60 back to 0.
    this.selectMM((Math.round((angle / Math.PI) * 30) + 60) % 60)
  }

  private done(): void {
    // 12 AM gives 0, 12 PM gives 12 and 3 PM gives 15.
    this.opening.take((this.hhTimePopUp % 12) + (this.amPmTimePopUp === 'PM' ? 12 : 0), this.mmTimePopUp)
    this.close()
  }

  #draw(): void {
    const { hhTimePopUp: hour, mmTimePopUp: minute, isHrsClick: isHour } = this
    const turn = (event: PointerEvent): void => this.turn(event)
    render(
      html`<div class="now">
          <button type="button" aria-pressed=${isHour} aria-label="Hour ${hour}" @click=${() => this.hrsClicked()}>${hour}</button>:<button
            type="button" aria-pressed=${!isHour} aria-label="Minute ${minute}" @click=${() => this.hrsClicked(false)}>${twoDigits(minute)}</button>
          <div class="tabs" role="tablist" aria-label="Half of the day">${(['AM', 'PM'] as const).map((half) => this.#drawHalf(half))}</div>
        </div>
        <div class="dial" style="--hand: ${isHour ? hour * 30 : minute * 6}deg" @pointerdown=${turn} @pointermove=${turn}>
          ${isHour ? hours.map((one) => this.#drawHour(one)) : [this.#drawMinute(0), this.#drawMinute(30), minits.map((one) => this.#drawMinutes(one))]}
        </div>
        <div class="popup_panel">
          <button type="button" class="button" @click=${() => this.close()}>Cancel</button>
          <button type="button" class="button primary" @click=${() => this.done()}>Done</button>
        </div>`,
      this.#box,
    )
  }

  #drawHalf(half: 'AM' | 'PM'): TemplateResult {
    const choose = (): void => {
      this.amPmTimePopUp = half
      this.#draw()
    }
    return html`<button type="button" role="tab" aria-selected=${half === this.amPmTimePopUp} @click=${choose}>${half}</button>`
  }

  #drawHour(hour: number): TemplateResult {
    const isSet = hour === this.hhTimePopUp
    return html`<button type="button" style="--at: ${hour * 30}deg" aria-pressed=${isSet} @click=${() => this.selectHH(hour)}>${hour}</button>`
  }

  /**
   * Draws a mark and the one across from it: 5 brings 55 on the left and 5 on the right. Either
   * both are multiples of five or neither is, so one `kind` fits the pair.
   */
  #drawMinutes(minute: number): TemplateResult {
    const kind = minute % 5 ? 'dotNumDiv' : 'numberDiv'
    return html`<div class="mml${minute}"><div class=${kind}>${this.#drawMinute(60 - minute, 'left')}${this.#drawMinute(minute, 'right')}</div></div>`
  }

  #drawMinute(minute: number, side = ''): TemplateResult {
    // Multiples of five are buttons; the dots between them take no click and are set through
    // `turn`.
    const isDot = minute % 5 > 0
    const isSet = minute === this.mmTimePopUp
    const style = classMap({
      timePickerValSpan: true,
      displayDotForNum: isDot,
      [`${side}Side${isDot ? 'Dot' : ''}Elemt`]: side !== '',
      selectedSpan: isSet,
    })
    const at = `--at: ${minute * 6}deg`
    return isDot
      ? html`<i class=${style} style=${at} aria-hidden="true">.</i>`
      : html`<button type="button" class=${style} style=${at} aria-pressed=${isSet} @click=${() => this.selectMM(minute)}>${twoDigits(minute)}</button>`
  }
}
