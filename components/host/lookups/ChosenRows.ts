import { readList } from '../../../kit/texts/lists.ts'
import type { Choice } from './readChoices.ts'

/** What a field holds. Several values may come as one text, joined by ",". */
export type Given = string | number | readonly (string | number)[]

/** Fields and lists pad their codes as they like. */
export const codeOf = (code: string | number): string => String(code).trim()

/** Which rows of a lookup are chosen: of several values all rows of one code together, of one value that row alone. */
export class ChosenRows {
  /** By their codes; nothing until the list is known. */
  #codes?: ReadonlySet<string>
  #one?: Choice

  constructor(
    private readonly isSeveral: boolean,
    /** What was chosen before the list was opened, */
    private readonly before: Given = [],
    /** and the codes of its rows, where those are known. */
    private readonly rows: readonly string[] = [],
  ) {}

  get codes(): ReadonlySet<string> {
    return this.#codes ?? new Set()
  }

  /** What the list doesn't have any more can't be handed over. */
  keepTo(list: readonly Choice[]): void {
    const known = new Set(list.map(({ id }) => codeOf(id)))
    this.#codes = new Set([...(this.#codes ?? this.#readBefore(known))].filter((code) => known.has(code)))
    if (this.isSeveral) return
    const row = this.#one?.row
    this.#one = list.find((choice) => choice.row === row) ?? list.find(({ id }) => this.codes.has(codeOf(id)))
  }

  /** A code may have a comma in it. */
  #readBefore(known: ReadonlySet<string>): string[] {
    const { before, isSeveral } = this
    const isList = typeof before === 'string' && isSeveral && !known.has(codeOf(before))
    return [...(isList ? readList(before) : [before].flat()), ...this.rows].map(codeOf).filter(Boolean)
  }

  has(choice: Choice): boolean {
    return this.isSeveral ? this.codes.has(codeOf(choice.id)) : choice === this.#one
  }

  /** The one value; of several, a second call takes it out again. */
  choose(choice: Choice): void {
    const isChosen = this.has(choice)
    if (this.isSeveral) this.chooseAll([choice], !isChosen)
    else this.#one = choice
  }

  chooseAll(choices: readonly Choice[], isChosen: boolean): void {
    const codes = choices.map(({ id }) => codeOf(id))
    this.#codes = new Set(isChosen ? [...this.codes, ...codes] : [...this.codes].filter((code) => !codes.includes(code)))
  }

  /** These and no others. */
  set(ids: readonly string[]): void {
    this.#codes = new Set(ids.map(codeOf))
  }

  /** In the order of the list, each code once. */
  of(list: readonly Choice[]): Choice[] {
    const first = new Map<string, Choice>()
    for (const choice of list) if (this.has(choice) && !first.has(codeOf(choice.id))) first.set(codeOf(choice.id), choice)
    return [...first.values()]
  }
}
