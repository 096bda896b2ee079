import { plainText } from '../../../kit/texts/plainText.ts'
import type { IntentDefinition } from '../../../wire/assistant/intents.ts'

/** The questions of these ids; some servers write "ull" for an id that is missing. */
const findByIds = (ids: readonly string[], intents: readonly IntentDefinition[]): IntentDefinition[] =>
  ids
    .filter((id) => id !== 'ull')
    .flatMap((id) => intents.filter(({ VEK_INTENT_ID }) => VEK_INTENT_ID.toLowerCase() === id.trim().toLowerCase()))

/** One word finds the questions that begin with it. Several, or one after "%", find those that have them anywhere. */
function findByText(text: string, intents: readonly IntentDefinition[]): IntentDefinition[] {
  const find = (fits: (question: string) => boolean): IntentDefinition[] =>
    intents.filter(({ INVOC_DESCR }) => fits(plainText(INVOC_DESCR)))
  const isOneWord = !text.includes(' ')
  const first = isOneWord ? find((question) => question.startsWith(`${plainText(text)} `)) : []
  if (first.length || (isOneWord && !text.startsWith('%'))) return first
  const part = plainText(text.replace(/^%/, '').trim())
  return part ? find((question) => question.includes(part)) : []
}

/** What a text may mean, or the questions of these ids: each once, the shortest first. */
export function filterIntents(query: string | readonly string[], intents: readonly IntentDefinition[]): IntentDefinition[] {
  const found = typeof query === 'string' ? findByText(query, intents) : findByIds(query, intents)
  const each = new Map(found.map((one) => [one.VEK_INTENT_ID, one]))
  return [...each.values()].sort((one, other) => one.INVOC_DESCR.length - other.INVOC_DESCR.length)
}
