import { text } from '../../texts.ts'
import { setSurveyResult } from './results.ts'

/** What a question says of its scale. */
interface Range {
  min: number
  max: number
  step: number
}

/** More numbers are finer than a finger: then only a few of them stand on the scale. */
const mostNumbers = 11
const tidy = (value: number): number => Number(value.toPrecision(12))
/**
 * So many letters stand between the first number and the last one, also on a narrow phone; with larger letters fewer. Who draws a hundred
 * scales asks once: each time the browser styles all that has come into the page since.
 */
export const roomOfScale = (): number => 384 / Number.parseFloat(getComputedStyle(document.documentElement).fontSize)

const scales = new WeakMap<Element, Scale>()
export const scaleOf = (element: Element | null | undefined): Scale | undefined => (element ? scales.get(element) : undefined)

/** A question that is answered by a number: a tap on one chooses it, also where the knob stands already; then the knob can be pulled, too. */
export class Scale {
  readonly element = document.createElement('div')
  readonly #input = document.createElement('input')
  readonly #shown = document.createElement('output')
  readonly #numbers: readonly HTMLElement[]
  /** How many steps lead from the first number to the last. */
  readonly #steps: number

  constructor(
    private readonly question: string,
    private readonly range: Range,
    label: string,
    private readonly room: number,
  ) {
    const { min, max, step } = range
    this.#steps = Math.max(0, Math.floor(tidy((max - min) / step)))
    const isFine = this.#steps >= mostNumbers || !this.#fits(this.#steps)
    const parts = isFine ? ([4, 5, 3, 2].find((count) => this.#steps % count === 0 && this.#fits(count)) ?? 1) : this.#steps
    this.#numbers = this.#numbersFor(parts).map((textContent) => Object.assign(document.createElement('span'), { textContent }))
    Object.assign(this.element, { id: `slider${question}`, className: `scale${isFine ? ' fine' : parts > 6 ? ' dense' : ''}` })
    Object.assign(this.#input, { type: 'range', min: String(min), max: String(max), step: String(step), ariaLabel: label })
    this.element.append(this.#input, ...this.#numbers, this.#shown)
    scales.set(this.element, this)
    this.#input.addEventListener('input', () => this.answer(this.value))
    // A press on the knob, and a key at the end of the scale, change nothing: then the browser tells nothing.
    this.#input.addEventListener('pointerup', () => this.#choose(this.value))
    this.#input.addEventListener('keyup', ({ key }) => {
      if (/^( |Home|End|Arrow|Page)/.test(key)) this.#choose(this.value)
    })
    this.element.addEventListener('click', ({ clientX }) => this.#choose(this.#valueAt(clientX)))
  }

  get value(): number {
    return Number(this.#input.value)
  }

  get isAnswered(): boolean {
    return this.element.matches('.answered')
  }

  get isWhole(): boolean {
    return Number.isInteger(this.range.step)
  }

  /** Puts the knob there. The browser keeps it on one of the steps. */
  place(value: number, isAnswered: boolean): void {
    this.#input.value = String(value)
    const { min, step } = this.range
    this.element.style.setProperty('--at', String((this.value - min) / step / (this.#steps || 1)))
    this.element.classList.toggle('answered', isAnswered)
    this.#shown.textContent = this.#input.value
    if (isAnswered) this.#input.removeAttribute('aria-valuetext')
    else this.#input.ariaValueText = text.notAnswered
  }

  answer(value: number): void {
    this.place(value, true)
    setSurveyResult(Number.parseInt(this.question, 10), this.value, this.range.min, this.range.max)
  }

  /** Tells of it as the browser does when the knob is pulled. */
  #choose(value: number): void {
    if (this.isAnswered && value === this.value) return
    this.#input.value = String(value)
    this.#input.dispatchEvent(new Event('input', { bubbles: true }))
  }

  #valueAfter = (steps: number): number => tidy(this.range.min + steps * this.range.step)

  /** The numbers that part the scale into so many equal parts. */
  #numbersFor = (parts: number): string[] =>
    Array.from({ length: parts + 1 }, (_, place) => String(this.#valueAfter((place * this.#steps) / (parts || 1))))

  /** Whether they can be told apart: half a letter stands between two of them. */
  #fits(parts: number): boolean {
    const numbers = this.#numbersFor(parts)
    const beyond = (numbers[0]!.length + numbers.at(-1)!.length) / 2
    return numbers.join('').length - beyond + parts / 2 <= this.room
  }

  #valueAt(x: number): number {
    const [first, last] = [this.#numbers[0]!, this.#numbers.at(-1)!].map((number) => number.getBoundingClientRect().x)
    const share = (x - first!) / (last! - first! || 1)
    return this.#valueAfter(Math.round(Math.min(Math.max(share, 0), 1) * this.#steps))
  }
}
