import { readDate, writeDate } from '../../../kit/texts/dates.ts'
import { CompanyMistake } from '../checkEntry.ts'

const dayLength = 86_400_000
const isNear = /^today([+-]\d+)?$/

/** Days as numbers, for those who reckon with them. Each is written and read only once: a large list has few of them. */
export class Days {
  readonly #texts = new Map<number, string>()
  readonly #numbers = new Map<string, number>()

  constructor(readonly format: string) {}

  /** "today+3" as a date; any other text is left as it is. */
  writeNear = (text: string): string => (isNear.test(text) ? this.write(this.read(text)) : text)

  write(day: number): string {
    const text = this.#texts.get(day) ?? writeDate(new Date(2000, 0, 1 + day), this.format)
    this.#texts.set(day, text)
    return text
  }

  of = (date: Date): number =>
    Math.round((Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) - Date.UTC(2000, 0, 1)) / dayLength)

  /** Of "2027-01-05", of "today+3", or of a date as the server writes it. */
  read(text: string): number {
    const near = isNear.exec(text)
    if (near) return this.of(new Date()) + Number(near[1] ?? 0)
    const known = this.#numbers.get(text)
    if (known !== undefined) return known
    const date = readDate(text, /^\d{4}-/.test(text) ? 'yyyy-MM-dd' : this.format)
    if (!date) throw new CompanyMistake(`"${text}" is no date.`)
    const day = Math.round((date.getTime() - new Date(2000, 0, 1).getTime()) / dayLength)
    this.#numbers.set(text, day)
    return day
  }
}
