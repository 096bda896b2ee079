import { answerIn, readFieldName, setValue } from './fieldName.ts'
import type { OpenSurvey } from './OpenSurvey.ts'

/** What stands in the fields of a survey, by their names: buttons and boxes with one name go together. */
type Entries = ReadonlyMap<string, readonly string[]>

/** What the user of a survey has changed, to take it along to another page with the same questions. */
export class Changes {
  #before: Entries = new Map()
  #brought: Entries = new Map()

  constructor(private readonly survey: OpenSurvey) {}

  /** The page has been set up. From now on values tell what has changed, for a scale writes its answer into hidden fields without an event. */
  begin(): void {
    this.#before = this.#read()
  }

  get entries(): Entries {
    const isChanged = ([name, values]: [string, readonly string[]]): boolean =>
      this.#brought.has(name) || values.join('\n') !== this.#before.get(name)?.join('\n')
    return new Map([...this.#read()].filter(isChanged))
  }

  /** Puts what has come along into the new page, before its scales are drawn. */
  bring(entries: Entries): void {
    this.#brought = entries
    const left = new Map([...entries].map(([name, values]) => [name, [...values]]))
    for (const field of this.survey.fields) {
      const value = left.get(field.name)?.shift()
      if (value !== undefined) setValue(field, value)
    }
  }

  #read(): Entries {
    const entries = new Map<string, string[]>()
    for (const field of this.survey.fields)
      if (readFieldName(field)) entries.set(field.name, [...(entries.get(field.name) ?? []), answerIn(field)])
    return entries
  }
}
