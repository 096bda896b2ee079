import { html, nothing, render } from 'lit'
import camera from 'lucide-static/icons/camera.svg?raw'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import barcode from 'lucide-static/icons/scan-barcode.svg?raw'
import { type Expression, holds, readExpression } from '../../../kit/expression.ts'
import { fillIn } from '../../../kit/fillIn.ts'
import { icon } from '../../../kit/icon.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { readObject } from '../../../kit/readObject.ts'
import type { ScanInputMode, ScanMetadata, ScanStep } from '../../../wire/details/scanMetadata.ts'
import { type ScanLookup, scanLookup } from '../../../wire/lookups/scanLookup.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { hasScanner, scanBarcode } from '../../device/scanBarcode.ts'
import { text } from '../texts.ts'
import { drawYesNo } from './drawYesNo.ts'
import { evalCondition, isBranch } from './evalCondition.ts'

/** What becomes of the answers. */
export interface ScanUse {
  /** Takes the value of a step: the code itself, or what it stands for. */
  fill(field: string, value: string): void
  /** The last step has been answered. */
  finished(): void
  until: AbortSignal
}

/** A form's questions that are answered by scanning or typing, one after another, in the band above it. */
export class ScanInput {
  readonly element = Object.assign(document.createElement('form'), { className: 'scan' })
  readonly #steps: readonly ScanStep[]
  /** Field -> where its step leads. */
  readonly #branches: ReadonlyMap<string, string>
  /** Field -> whether its step is asked. */
  readonly #conditions: ReadonlyMap<string, Expression>
  /** The codes by their fields. */
  readonly #scanned: Record<string, string> = {}
  /** Answers to steps that are still to come, from a code that holds several. */
  readonly #ahead = new Map<string, string>()
  /** A scanner doesn't wait until the code before has been found. */
  readonly #inTurn = oneByOne()
  /** -1 after the last step. */
  #at = 0
  #state: 'asking' | 'looking up' | 'unknown' = 'asking'

  constructor(
    { steps, conditions }: ScanMetadata,
    mode: ScanInputMode,
    private readonly use: ScanUse,
  ) {
    this.#steps = steps[mode]
    this.#branches = new Map(conditions.filter(isBranch).map(({ field, text }) => [field, text]))
    this.#conditions = new Map(conditions.filter((one) => !isBranch(one)).map(({ field, text }) => [field, readExpression(text)]))
    this.element.addEventListener('submit', (event) => {
      event.preventDefault()
      const box = this.element.querySelector('input')
      if (!box) return
      this.confirm(box.value)
      box.value = ''
    })
    this.#show('asking')
  }

  get #step(): ScanStep | undefined {
    return this.#steps[this.#at]
  }

  focus(): void {
    this.element.querySelector<HTMLElement>('input, [tabindex], button')?.focus({ preventScroll: true })
  }

  /** Takes what was scanned, typed or tapped, as soon as the answers before it are through. */
  confirm(answer: string): void {
    void this.#inTurn(() => this.#take(answer.trim()))
  }

  async #take(answer: string): Promise<void> {
    const values = readObject(answer) ?? {}
    const named = this.#steps.filter(({ field }) => Object.hasOwn(values, field))
    for (const { field } of named) this.#ahead.set(field, String(values[field]))
    const [first] = named
    // The next box was scanned before all had been asked about this one.
    if (first) this.#at = Math.min(this.#at, this.#steps.indexOf(first))
    let isAnswered = first !== undefined || (await this.#answer(answer))
    while (isAnswered && this.#step && this.#ahead.has(this.#step.field)) {
      const { field } = this.#step
      const next = this.#ahead.get(field)!
      this.#ahead.delete(field)
      isAnswered = await this.#answer(next)
    }
  }

  /** False when the user stays at the step. */
  async #answer(answer: string): Promise<boolean> {
    const step = this.#step
    if (!step) return false
    if (!answer) {
      if (step.isOptional) this.nextScanInput()
      return step.isOptional
    }
    if (step.isYesNo && !/^[YN]$/i.test(answer)) {
      this.#show('asking')
      return false
    }
    const code = step.isYesNo ? answer.toUpperCase() : answer
    const value = step.lookup ? await this.executeLookupScanInput(step.lookup, code) : code
    if (!value || this.use.until.aborted) return false
    this.#scanned[step.field] = code
    this.use.fill(step.field, value)
    const branch = this.#branches.get(step.field)
    this.nextScanInput(branch ? evalCondition(code, branch) : undefined)
    return true
  }

  /** What the code stands for. Where that isn't known, the code is back in the box, and the next scan replaces it. */
  async executeLookupScanInput(lookup: ScanLookup, code: string): Promise<string | undefined> {
    const { until } = this.use
    this.#show('looking up')
    const answer = await ask(scanLookup, { ...lookup, code }, { busy: false, signal: until })
    if (until.aborted || (answer.kind === 'reply' && answer.reply)) return answer.kind === 'reply' ? answer.reply : undefined
    this.#show(answer.kind === 'reply' ? 'unknown' : 'asking')
    const box = this.element.querySelector('input')
    if (box) box.value = code
    box?.select()
    if ('message' in answer) await ZynAlert.showAlert(`executeLookupScanInput RequestException : [${answer.message}]`)
    return undefined
  }

  /** Goes on to a step, or to the first one after it that is asked. */
  nextScanInput(to = this.#at + 1): void {
    const isAsked = ({ field }: ScanStep): boolean => {
      const condition = this.#conditions.get(field)
      return !condition || holds(condition, this.#scanned)
    }
    this.#at = to < 0 ? -1 : this.#steps.findIndex((step, index) => index >= to && isAsked(step))
    this.#show('asking')
    if (!this.#step) this.use.finished()
  }

  #show(state: 'asking' | 'looking up' | 'unknown'): void {
    this.#state = state
    const isHere = this.element.contains(document.activeElement)
    render(this.#draw(), this.element)
    // What had the focus has gone with its step.
    if (isHere && !this.element.contains(document.activeElement)) this.focus()
  }

  #draw(): Content {
    const step = this.#step
    const all = this.#steps.length
    const done = step ? this.#at : all
    const progress = html`<progress max=${all} value=${done} aria-label=${text.stepsDone}></progress>`
    if (!step) {
      const again = (): void => this.nextScanInput(0)
      return html`<label>${text.allScanned}</label><span></span><button class="button" type="button" @click=${again}>${text.scanAgain}</button>${progress}`
    }
    const place = fillIn(fillIn(text.step, this.#at + 1), all)
    const question = step.isYesNo ? drawYesNo(step.label, (answer) => this.confirm(answer)) : this.#drawBox(step)
    return html`<label for="scan">${step.label}</label><span>${place}</span>${question}${progress}
      ${this.#state === 'unknown' ? html`<p class="banner bad" id="unknown" role="alert">${icon(circleAlert)}<span>${text.unknownCode}</span></p>` : null}`
  }

  #drawBox({ isOptional }: ScanStep): Content {
    const useCamera = async (): Promise<void> => this.confirm((await scanBarcode()) ?? '')
    const isUnknown = this.#state === 'unknown'
    return html`<div class="search">
      ${this.#state === 'looking up' ? html`<span class="newLoadingPnl"></span>` : icon(barcode)}
      <input
        id="scan"
        enterkeyhint="next"
        autocomplete="off"
        autocapitalize="off"
        placeholder=${isOptional ? text.scanOrSkip : text.scanOrType}
        aria-invalid=${isUnknown}
        aria-describedby=${isUnknown ? 'unknown' : nothing}
      />
      ${hasScanner() ? html`<button class="button" type="button" aria-label=${text.useCamera} @click=${useCamera}>${icon(camera)}</button>` : null}
    </div>`
  }
}
