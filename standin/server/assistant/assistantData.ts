import type { IntentArgument } from '../../../wire/assistant/intents.ts'
import { CompanyMistake, checkEntries, checkEntry, type Fields } from '../checkEntry.ts'
import type { Source } from '../figures/countFigures.ts'

/** What the assistant knows; companies/README.md says what each value means. */
export interface Assistant {
  greeting: OwnAnswer
  /** To what it doesn't understand. */
  unknown: OwnAnswer
  notification?: { question: string; answer: string }
  intents: OwnIntent[]
}

interface OwnAnswer {
  text: string
  /** Ids of questions that are offered with it. */
  intents?: string[]
}

export interface OwnIntent extends OwnAnswer {
  id: string
  group: string
  question: string
  /** The question with its gaps: "Sales from :SITE". */
  sentence?: string
  arguments?: Partial<IntentArgument>[]
  figures?: Omit<Source, 'code'>
  /** Its columns: caption, value, and "number" or "amount". */
  table?: [caption: string, value: string, kind?: string][]
  /** The markup of a row of figures. */
  card?: string
  model?: string
}

const answer: Fields<OwnAnswer> = { text: 'text', intents: 'list of texts?' }
const intent: Fields<OwnIntent> = {
  ...answer,
  id: 'text',
  group: 'text',
  question: 'text',
  sentence: 'text?',
  arguments: 'list?',
  figures: 'value?',
  table: 'list?',
  card: 'text?',
  model: 'text?',
}

export function checkAssistant(given: unknown, objects: { code: string }[]): asserts given is Assistant {
  checkEntry<Assistant>('assistant', given, 'the file', { greeting: 'value', unknown: 'value', notification: 'value?', intents: 'list' })
  const { greeting, unknown, intents } = given
  for (const [name, one] of Object.entries({ greeting, unknown })) checkEntry('assistant', one, `"${name}"`, answer)
  checkEntries('assistant', intents, intent)
  const ids = intents.map(({ id }) => id)
  for (const { text, intents: offered = [] } of [greeting, unknown, ...intents]) {
    const lost = offered.find((id) => !ids.includes(id))
    if (lost) throw new CompanyMistake(`assistant.json: "${text}" offers "${lost}", which is no question.`)
  }
  const lost = intents.find(({ figures }) => figures?.object && !objects.some(({ code }) => code === figures.object))
  if (lost) throw new CompanyMistake(`assistant.json: "${lost.id}" counts "${lost.figures?.object}", which is no object.`)
}
