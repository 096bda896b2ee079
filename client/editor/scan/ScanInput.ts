import { html, nothing, render } from 'lit'
import camera from 'lucide-static/icons/camera.svg?raw'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import barcode from 'lucide-static/icons/scan-barcode.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { type Expression, holds, readExpression } from '../../../kit/texts/expression.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import type { ScanInputMode, ScanMetadata, ScanStep } from '../../../wire/details/scanMetadata.ts'
import { type ScanLookup, scanLookup } from '../../../wire/lookups/scanLookup.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { hasScanner, scanBarcode } from '../../device/scanBarcode.ts'
import { text } from '../texts.ts'
import { drawYesNo } from './drawYesNo.ts'
import { evalCondition, isBranch } from './evalCondition.ts'
import { readFromMachine } from './readFromMachine.ts'

/** What becomes of the answers. */
export interface ScanUse {
  /** The first step is asked once more. */
  begin?(): void
  /** Presses the button that a text names; false where it names none, and is a code. */
  runCommand?(text: string): boolean
  /** Takes the value of a step: the code itself, or what it stands for. False where it means nothing here. */
  fill(field: string, value: string): boolean
  /** Whether `fill` would take it. Asked only of codes that were scanned elsewhere. */
  takes?(field: string, value: string): boolean
  /** The last step has been answered. True where the next thing is scanned at once; else what is still to be done, if anything. */
  finished(): boolean | string
  until: AbortSignal
}

type State =
  | { kind: 'asking' | 'looking up' | 'unknown' }
  /** The scales have been found; `goOn` leaves them without a weight. */
  | { kind: 'weighing'; label: string; goOn: () => void }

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
  #state: State = { kind: 'asking' }
  /** From the code of the scales to the weight: a row that ends meanwhile has none. */
  isWeighing = false
  /** What was weighed last, with its name. */
  #weight = ''
  /** What its user reads after the last step. */
  #rest = ''

  constructor(
    private readonly metadata: ScanMetadata,
    mode: ScanInputMode,
    private readonly use: ScanUse,
  ) {
    const { steps, conditions } = metadata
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
    this.#show({ kind: 'asking' })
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

  /** Whether a text that came into another box answers the step that is asked now; undefined where only the server knows. */
  isAnswer(code: string): boolean | undefined {
    const step = this.#step
    if (this.#steps.some(({ field }) => Object.hasOwn(readObject(code) ?? {}, field))) return true
    return step?.lookup ? undefined : step !== undefined && this.use.takes?.(step.field, code) === true
  }

  async isKnown(code: string): Promise<boolean> {
    const lookup = this.#step?.lookup
    const answer = lookup && (await ask(scanLookup, { ...lookup, code }, { busy: false, signal: this.use.until }))
    return answer?.kind === 'reply' && answer.reply !== ''
  }

  async #take(answer: string): Promise<void> {
    if (this.use.runCommand?.(answer)) return
    const values = readObject(answer) ?? {}
    const named = this.#steps.filter(({ field }) => Object.hasOwn(values, field))
    const [first] = named
    // The next box was scanned before all had been asked about this one.
    if (first && this.#steps.indexOf(first) < this.#at) this.nextScanInput(this.#steps.indexOf(first))
    for (const { field } of named) this.#ahead.set(field, String(values[field]))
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
      this.#show({ kind: 'asking' })
      return false
    }
    const code = step.isYesNo ? answer.toUpperCase() : answer
    const value = step.lookup ? await this.executeLookupScanInput(step.lookup, code) : code
    if (!value || this.use.until.aborted) return false
    if (!this.use.fill(step.field, value)) {
      this.#giveBack(code, 'unknown')
      return false
    }
    this.#scanned[step.field] = code
    if (step.field === this.metadata.weighField) {
      this.isWeighing = true
      const isDone = await this.#weigh(value)
      this.isWeighing = false
      if (!isDone) return false
    }
    const branch = this.#branches.get(step.field)
    this.nextScanInput(branch ? evalCondition(code, branch) : undefined)
    return true
  }

  /** Puts what the scales say into the fields of these names. False when they don't weigh: their code can be scanned again. */
  async #weigh(machine: string): Promise<boolean> {
    const over = new AbortController()
    const goOn = (): void => over.abort()
    this.use.until.addEventListener('abort', goOn, { signal: over.signal })
    this.#show({ kind: 'looking up' })
    const found = (label: string): void => this.#show({ kind: 'weighing', label, goOn })
    const weighed = await readFromMachine(machine, this.metadata.weighParam, found, over.signal)
    if (this.use.until.aborted) return false
    if (over.signal.aborted) return true
    if (weighed.kind === 'weight') {
      const label = this.#state.kind === 'weighing' ? this.#state.label : ''
      this.#weight = `${label} ${weighed.values.weight}`
      for (const [field, value] of Object.entries(weighed.values)) this.use.fill(field, value)
      return true
    }
    this.#giveBack(machine, weighed.kind === 'unknown scales' ? 'unknown' : 'asking')
    return false
  }

  /** The code is in the box again, and the next scan replaces it. */
  #giveBack(code: string, kind: 'asking' | 'unknown'): void {
    this.#show({ kind })
    const box = this.element.querySelector('input')
    if (box) box.value = code
    box?.select()
  }

  /** What the code stands for; undefined where the user has been told that it can't be found. */
  async executeLookupScanInput(lookup: ScanLookup, code: string): Promise<string | undefined> {
    const { until } = this.use
    this.#show({ kind: 'looking up' })
    const answer = await ask(scanLookup, { ...lookup, code }, { busy: false, signal: until })
    if (until.aborted || (answer.kind === 'reply' && answer.reply)) return answer.kind === 'reply' ? answer.reply : undefined
    this.#giveBack(code, answer.kind === 'reply' ? 'unknown' : 'asking')
    if ('message' in answer) await ZynAlert.showAlert(`executeLookupScanInput RequestException : [${answer.message}]`)
    return undefined
  }

  /** Goes on to a step, or to the first one after it that is asked. */
  nextScanInput(to = this.#at + 1): void {
    const isAsked = ({ field }: ScanStep): boolean => {
      const condition = this.#conditions.get(field)
      return !condition || holds(condition, this.#scanned)
    }
    if (to === 0) {
      // What nobody has asked of the box before is no answer for this one.
      this.#ahead.clear()
      this.use.begin?.()
    }
    this.#at = to < 0 ? -1 : this.#steps.findIndex((step, index) => index >= to && isAsked(step))
    const rest = !this.#step && this.use.finished()
    this.#rest = typeof rest === 'string' ? rest : text.allScanned
    if (rest === true) this.nextScanInput(0)
    else this.#show({ kind: 'asking' })
  }

  #again = (): void => {
    this.#weight = ''
    this.nextScanInput(0)
  }

  #show(state: State): void {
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
    const again = html`<button class="button" type="button" @click=${this.#again}>${text.scanAgain}</button>`
    if (!step) return html`<label>${this.#rest}</label><span>${this.#weight}</span>${again}${progress}`
    const place = fillIn(text.step, this.#at + 1, all)
    const state = this.#state
    if (state.kind === 'weighing')
      return html`<label>${state.label}</label><span>${place}</span>
        <div class="weighing" role="status" tabindex="-1">
          <span class="newLoadingPnl"></span><span>${text.weighing}</span>
          <button class="button" type="button" @click=${state.goOn}>${text.scanOn}</button>
        </div>${progress}`
    const question = step.isYesNo ? drawYesNo(step.label, (answer) => this.confirm(answer)) : this.#drawBox(step)
    // A first code may have been the wrong one.
    return html`<label for="scan">${step.label}</label><span>${place}</span>${question}${this.#at > 0 ? again : null}${progress}
      ${state.kind === 'unknown' ? html`<p class="banner bad" id="unknown" role="alert">${icon(circleAlert)}<span>${text.unknownCode}</span></p>` : null}`
  }

  #drawBox({ isOptional }: ScanStep): Content {
    const useCamera = async (): Promise<void> => {
      const code = await scanBarcode()
      // Whoever closes the scanner hasn't skipped the step.
      if (code) this.confirm(code)
    }
    const { kind } = this.#state
    const isUnknown = kind === 'unknown'
    return html`<div class="search">
      ${kind === 'looking up' ? html`<span class="newLoadingPnl"></span>` : icon(barcode)}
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
