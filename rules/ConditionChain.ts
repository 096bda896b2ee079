import { type Condition, type FilterExpression, isPrompt, type Operator, operators } from '../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter, SearchField } from '../wire/search/objectSearch.ts'
import { findField, readConditions, speaksForItself } from './conditions.ts'
import { Refusal } from './Refusal.ts'

/** A condition as it is written, and what joins it with the next one. */
export interface Line {
  number: number
  join: '' | 'And' | 'Or'
}

/** What is entered for a condition. The choice is "V" for a value, and "P" where its user is asked for one each time. */
export type Part = 'field' | 'operator' | 'choice' | 'value0' | 'value1'

/** Where the entries of the lines lie: in the fields of the program that draws them. */
export interface Entries {
  value(line: number, part: Part): string
  set(line: number, part: Part, value: string): void
}

/** The longest name that servers keep for a filter. */
export const longestName = 20
const prompt = '?'

/** The conditions of a filter while its user writes them. */
export class ConditionChain {
  #lines: readonly Line[]
  #last = 0
  /** The lines whose prompt has brought a "?" into the name. */
  readonly #marked = new Set<number>()

  /** `filter`: the one that is changed; `most`: so many conditions it may have. */
  constructor(
    private readonly search: ObjectSearch,
    private readonly entries: Entries,
    filter?: SavedFilter,
    private readonly most = Infinity,
  ) {
    const conditions = filter && readConditions(search, filter)
    this.#lines = !conditions || conditions instanceof Refusal ? [this.#addLine()] : this.#readLines(conditions)
  }

  get lines(): readonly Line[] {
    return this.#lines
  }

  /** How many of its conditions ask for their value. */
  getPromptCount = (): number => this.#lines.filter(this.isPrompt).length

  isPrompt = ({ number }: Pick<Line, 'number'>): boolean => this.entries.value(number, 'choice') === 'P'

  /** Nothing while none is chosen. */
  fieldOf = ({ number }: Line): SearchField | undefined =>
    this.search.fields.find(({ logicalName }) => logicalName === this.entries.value(number, 'field'))

  operatorOf = ({ number }: Line): Operator | '' => this.entries.value(number, 'operator') as Operator | ''

  /** To choose from; a line keeps the one that it has, also where nobody could choose it. */
  operatorsFor(line: Line): readonly Operator[] {
    const [all, own]: [readonly Operator[], Operator | ''] = [operators[this.search.operators], this.operatorOf(line)]
    return own && !all.includes(own) ? [...all, own] : all
  }

  #readLines(groups: FilterExpression): Line[] {
    return groups.flatMap((group, place) =>
      group.map((condition, index) => {
        const join = index < group.length - 1 ? 'And' : place < groups.length - 1 ? 'Or' : ''
        return this.#addLine(condition, join)
      }),
    )
  }

  #addLine(condition?: Condition, join: Line['join'] = ''): Line {
    const number = ++this.#last
    const asks = condition !== undefined && isPrompt(condition)
    if (asks) this.#marked.add(number)
    this.entries.set(number, 'field', (condition && findField(this.search, condition)?.logicalName) ?? '')
    this.entries.set(number, 'operator', condition?.operator ?? '')
    this.entries.set(number, 'choice', asks ? 'P' : 'V')
    const [value = '', end = ''] = !condition || asks ? [] : condition.operator === 'IN' ? [condition.values.join()] : condition.values
    this.entries.set(number, 'value0', value)
    this.entries.set(number, 'value1', end)
    return { number, join }
  }

  /**
   * Without a join the next condition goes, and its own join takes the place. The last one's join asks for a further condition: a
   * refusal where it can't have one.
   */
  onJoinChange(line: Line, join: Line['join']): Refusal | undefined {
    const place = this.#lines.indexOf(line)
    const [next, ...rest] = this.#lines.slice(place + 1)
    const before = this.#lines.slice(0, place)
    const refusal = next || !join ? undefined : this.#whyNoFurther(line)
    if (refusal) return refusal
    if (next && !join) this.#lines = [...before, { ...line, join: next.join }, ...rest]
    else this.#lines = [...before, { ...line, join }, ...(next ? [next, ...rest] : [this.#addLine()])]
    return undefined
  }

  #whyNoFurther(line: Line): Refusal | undefined {
    if (!this.fieldOf(line) || !this.operatorOf(line)) return new Refusal('noExpression')
    return this.#lines.length < this.most ? undefined : new Refusal('fullExpression')
  }

  /**
   * The filter's name from now on: it shows where its user will be asked. A "?" that it has already serves the prompt, and stays when the
   * prompt goes.
   */
  onValuePromptChange({ number }: Pick<Line, 'number'>, name: string): string {
    const marks = name.split(prompt).length - 1
    if (this.isPrompt({ number })) {
      if (marks >= this.getPromptCount() || name.length >= longestName) return name
      this.#marked.add(number)
      return name + prompt
    }
    const last = name.lastIndexOf(prompt)
    return this.#marked.delete(number) && last >= 0 ? name.slice(0, last) + name.slice(last + 1) : name
  }

  /** All lines have their entries. What is refused is the value of a line. */
  write(): FilterExpression | { line: Line; refusal: Refusal } {
    const groups: Condition[][] = [[]]
    for (const line of this.#lines) {
      const condition = this.#readLine(line)
      if (!speaksForItself(condition)) return { line, refusal: new Refusal('percentAtEnd', condition.values.join()) }
      groups.at(-1)!.push(condition)
      if (line.join === 'Or') groups.push([])
    }
    return groups
  }

  #readLine(line: Line): Condition {
    const operator = this.operatorOf(line) as Operator
    const parts: Part[] = operator === 'BETWEEN' ? ['value0', 'value1'] : ['value0']
    const entered = parts.map((part) => (this.isPrompt(line) ? prompt : this.entries.value(line.number, part)))
    const values = operator === 'IN' ? entered[0]!.split(',').map((one) => one.trim()) : entered
    return { column: this.fieldOf(line)!.physicalName, operator, values }
  }
}
