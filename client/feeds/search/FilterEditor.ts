import { html } from 'lit'
import { live } from 'lit/directives/live.js'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import {
  type Condition,
  type FilterExpression,
  isPrompt,
  type Operator,
  operators,
  writeFilterExpression,
} from '../../../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter } from '../../../wire/search/objectSearch.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { LooseForm, plainField } from '../../fields/layout/LooseForm.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { DisplayMaps } from '../../objects/titles/feedTitles.ts'
import { text } from '../texts.ts'
import { findField, readConditions, searchFields, speaksForItself } from './conditions.ts'
import { valueField } from './valueField.ts'

interface Manner {
  search: ObjectSearch
  displays: DisplayMaps
  /** The one that is changed. */
  filter?: SavedFilter
  /** It is a quick filter for rows that are here: it asks for no values, and is always kept. */
  isQuick?: boolean
  /** Why a filter can't be called so, in words; empty where it can. */
  refuseName(name: string): string
  redraw(): void
  /** False: it could not be saved, and the user knows. */
  done(filter: SavedFilter, isPermanent: boolean): Promise<void>
  remove?(filter: SavedFilter): Promise<void>
  cancel(): void
  until: AbortSignal
}

/** A condition as it is edited, and what joins it with the next one. */
interface Line {
  number: number
  join: '' | 'And' | 'Or'
}

const longestName = 20
const mostConditions = 5
const name: FieldId = 'Detail1.0.filterName'
const prompt = '?'
/** What a quick filter says where something is missing; by the names of the fields, any other is a value. */
const missing: Record<string, string> = { filterName: text.nameEmpty, field: text.noExpression, operator: text.operatorEmpty }

/** Writes a filter: its name and up to five conditions. */
export class FilterEditor {
  readonly #form: LooseForm
  #lines: readonly Line[]
  #last = 0
  #isPermanent: boolean
  #isDefault: boolean

  constructor(
    private readonly manner: Manner,
    isKept: boolean,
  ) {
    const { filter, search, until } = manner
    this.#form = new LooseForm(until, (id) => this.#changed(id))
    this.#isPermanent = isKept
    this.#isDefault = isKept && filter?.isDefault === true
    const conditions = filter ? readConditions(search, filter) : ''
    this.#lines = typeof conditions === 'string' ? [this.#addLine()] : this.#readLines(conditions)
  }

  get title(): string {
    return this.manner.isQuick ? text.addFilter : text.customExpression
  }

  /** The filter editor. */
  getAddFilterOptionPanel(): Content {
    const { filter, cancel, remove, isQuick } = this.manner
    const nameField = plainField(name, text.filterName, { required: true, length: longestName })
    return html`<div class="sheet-head">
        <h2>${this.title}</h2>
        ${
          filter && remove
            ? html`<button type="button" class="button" title=${text.remove} aria-label=${text.remove} @click=${() => remove(filter)}>${icon(trash)}</button>`
            : null
        }
      </div>
      <div class="fields">${this.#form.draw(nameField, filter?.name)}</div>
      ${isQuick ? null : html`<p class="below">${text.promptHint}</p>`}
      ${this.#lines.map((line, index) => this.#drawLine(line, index))}
      <div class="fields">
        ${
          isQuick ? null : this.#drawSwitch('permanentFilter', text.addToPermanent, this.#isPermanent, (isOn) => (this.#isPermanent = isOn))
        }
        ${this.#drawSwitch('defaultFilter', text.enableByDefault, this.#isDefault && this.#isPermanent, (isOn) => (this.#isDefault = isOn), !this.#isPermanent)}
      </div>
      <div class="sheet-foot apart">
        <button type="button" class="button" title="cancel" @click=${cancel}>${isQuick ? text.previous : text.cancel}</button>
        <button type="button" class="button primary" title="done" @click=${() => void this.#finish()}>${isQuick ? text.finish : text.done}</button><span></span>
      </div>`
  }

  /** How many of its conditions ask for their value. */
  getPromptCount = (): number => this.#lines.filter((line) => this.#isPrompt(line)).length

  #readLines(groups: FilterExpression): Line[] {
    return groups.flatMap((group, place) =>
      group.map((condition, index) => {
        const join = index < group.length - 1 ? 'And' : place < groups.length - 1 ? 'Or' : ''
        return this.#addLine(condition, join)
      }),
    )
  }

  /** The fields of a condition: what is compared, how, and with what. */
  #fieldsOf({ number }: Line): { field: Descriptor; operator: Descriptor; choice: Descriptor; values: Descriptor[] } {
    const { search, displays } = this.manner
    const id = (part: string): FieldId => `Detail1.${number}.${part}`
    const list = (part: string, label: string, options: Options): Descriptor => plainField(id(part), label, { options, required: true })
    const operator = this.#form.value(id('operator')) as Operator | ''
    const field = search.fields.find(({ logicalName }) => logicalName === this.#form.value(id('field')))
    const ends = operator === 'BETWEEN' ? [text.from, text.to] : [text.value]
    return {
      field: list(
        'field',
        text.field,
        searchFields(search).map(({ displayName, logicalName }) => [displayName, logicalName]),
      ),
      operator: list(
        'operator',
        text.operator,
        operators[search.operators].map((one) => [one, one]),
      ),
      choice: list('choice', text.compareWith, [
        [text.value, 'V'],
        [text.promptChoice, 'P'],
      ]),
      values: ends.map((label, place) => valueField(id(`value${place}`), field, operator, displays, label)),
    }
  }

  #addLine(condition?: Condition, join: Line['join'] = ''): Line {
    const number = ++this.#last
    const set = (part: string, value: string): void => this.#form.set(`Detail1.${number}.${part}`, value)
    const asks = condition !== undefined && isPrompt(condition)
    set('field', (condition && findField(this.manner.search, condition)?.logicalName) ?? '')
    set('operator', condition?.operator ?? '')
    set('choice', asks ? 'P' : 'V')
    if (condition && !asks) {
      const values = condition.operator === 'IN' ? [condition.values.join()] : condition.values
      for (const [place, value] of values.entries()) set(`value${place}`, value)
    }
    return { number, join }
  }

  #isPrompt = ({ number }: Line): boolean => this.#form.value(`Detail1.${number}.choice`) === 'P'

  #drawLine(line: Line, index: number): Content {
    const { field, operator, choice, values } = this.#fieldsOf(line)
    // Without the choice beside it, a value has the whole line.
    const isWhole = (one: Descriptor): boolean => this.manner.isQuick === true && values.length === 1 && values.includes(one)
    const draw = (one: Descriptor): HTMLElement => this.#form.draw(one, this.#form.value(one.id), isWhole(one) ? '' : 'half')
    const isLast = index === this.#lines.length - 1
    return html`<div class="fields condition" role="group">
        ${(this.manner.isQuick ? [field, operator] : [field, operator, choice]).map(draw)}
        ${
          this.#isPrompt(line)
            ? html`<div class="field half locked"><input id="asked_${line.number}" readonly value=${text.askedEachTime}><label for="asked_${line.number}">${text.value}</label></div>`
            : values.map(draw)
        }
      </div>
      <div class="join" role="radiogroup" aria-label=${text.join}>
        ${(['And', 'Or'] as const).map(
          (join) => html`<label class="chip"><input type="radio" name="join_${line.number}" .checked=${live(line.join === join)}
            @change=${() => this.#onJoinChange(line, join)}>${join === 'And' ? text.and : text.or}</label>`,
        )}
        ${
          isLast
            ? html`<span>${text.anotherCondition}</span>`
            : html`<button type="button" class="button" title=${text.removeCondition} aria-label=${text.removeCondition}
                @click=${() => this.#onJoinChange(line, '')}>${icon(x)}</button>`
        }
      </div>`
  }

  #drawSwitch(id: string, label: string, isOn: boolean, turn: (isOn: boolean) => void, isDisabled = false): Content {
    const change = ({ target }: Event): void => {
      turn((target as HTMLInputElement).checked)
      this.manner.redraw()
    }
    return html`<div class="field"><label class="switch"><input id=${id} type="checkbox" ?disabled=${isDisabled} .checked=${live(isOn)} @change=${change}>
      <span class="slider"></span></label><label for=${id}>${label}</label></div>`
  }

  /** Without a join the next condition goes, and its own join takes the place. The last one's join asks for a further condition. */
  #onJoinChange(line: Line, join: Line['join']): void {
    const place = this.#lines.indexOf(line)
    const [next, ...rest] = this.#lines.slice(place + 1)
    const before = this.#lines.slice(0, place)
    const refusal = next || !join ? '' : this.#whyNoFurther(line)
    if (refusal) void ZynAlert.showAlert(refusal)
    else if (next && !join) this.#lines = [...before, { ...line, join: next.join }, ...rest]
    else this.#lines = [...before, { ...line, join }, ...(next ? [next, ...rest] : [this.#addLine()])]
    this.manner.redraw()
  }

  #whyNoFurther({ number }: Line): string {
    if (!this.#form.value(`Detail1.${number}.field`) || !this.#form.value(`Detail1.${number}.operator`)) return text.noExpression
    return this.#lines.length < mostConditions ? '' : text.fullExpression
  }

  #changed(id: FieldId): void {
    const [, number, part] = id.split('.') as [string, string, string]
    if (part === 'choice') this.#onValuePromptChange(this.#form.value(id) === 'P')
    // What a value may be depends on the field and on the comparison.
    if (part === 'field' || part === 'operator') this.#setValueWidget(Number(number))
    this.manner.redraw()
  }

  /** The filter's name shows where its user will be asked. */
  #onValuePromptChange(asks: boolean): void {
    const before = this.#form.value(name)
    const [start, end] = [before.slice(0, before.lastIndexOf(prompt)), before.slice(before.lastIndexOf(prompt) + 1)]
    if (asks && before.length < longestName) this.#form.set(name, before + prompt)
    if (!asks && before.includes(prompt)) this.#form.set(name, start + end)
  }

  #setValueWidget(number: number): void {
    for (const place of [0, 1]) {
      const id: FieldId = `Detail1.${number}.value${place}`
      this.#form.forget(id)
      this.#form.set(id, '')
    }
  }

  async #finish(): Promise<void> {
    const { isQuick, refuseName, done } = this.manner
    const lines = this.#lines.map((line) => ({ line, ...this.#fieldsOf(line) }))
    const fields = lines.flatMap(({ line, field, operator, choice, values }) => [
      field,
      operator,
      choice,
      ...(this.#isPrompt(line) ? [] : values),
    ])
    const fault = this.#form.findFault([plainField(name, text.filterName, { required: true }), ...fields])
    if (fault && isQuick && !this.#form.value(fault.id)) return this.#refuse(fault.id, missing[fault.name] ?? text.valueEmpty)
    if (fault) return this.#form.focus(fault.id)
    const title = this.#form.value(name)
    const refusal = refuseName(title)
    if (refusal) return this.#refuse(name, refusal)

    const groups: Condition[][] = [[]]
    for (const { line, values } of lines) {
      const condition = this.#readLine(line, values)
      if (!speaksForItself(condition)) return this.#refuse(values[0]!.id, fillIn(text.percentAtEnd, condition.values.join()))
      groups.at(-1)!.push(condition)
      if (line.join === 'Or') groups.push([])
    }
    await done(
      { name: title, expression: writeFilterExpression(groups), isDefault: this.#isDefault && this.#isPermanent },
      this.#isPermanent,
    )
  }

  #readLine(line: Line, values: readonly Descriptor[]): Condition {
    const [field, operator] = ['field', 'operator'].map((part) => this.#form.value(`Detail1.${line.number}.${part}`))
    const entered = this.#isPrompt(line) ? values.map(() => prompt) : values.map(({ id }) => this.#form.value(id))
    return {
      column: this.manner.search.fields.find(({ logicalName }) => logicalName === field)!.physicalName,
      operator: operator as Operator,
      values: operator === 'IN' ? entered[0]!.split(',').map((one) => one.trim()) : entered,
    }
  }

  async #refuse(id: FieldId, message: string): Promise<void> {
    this.#form.mark(id, message)
    await ZynAlert.showAlert(message)
    this.#form.focus(id)
  }
}
