import { writeDate } from '../../../kit/texts/dates.ts'
import type { IntentArgument, IntentDefinition } from '../../../wire/assistant/intents.ts'
import { applDateFormat } from '../../host/window.ts'

const dayLength = 86_400_000
const dateWords: Readonly<Record<string, number>> = { day: 0, today: 0, yesterday: -1, tomorrow: 1, 'two days ago': -2 }

/** The moment that a word names; nothing where it names none. */
export function getDefaultDateObj(word: string): Date | undefined {
  const name = word.trim().toLowerCase()
  return Object.hasOwn(dateWords, name) ? new Date(Date.now() + dateWords[name]! * dayLength) : undefined
}

function valueAtFirst({ ARG_TYPE, DEF_VALUE }: IntentArgument): string {
  if (ARG_TYPE !== 'date') return DEF_VALUE
  const date = getDefaultDateObj(DEF_VALUE)
  return date ? writeDate(date, applDateFormat()) : ''
}

/** The sentence of a question, taken apart at its gaps. A name may be the beginning of another one (SITE, SITE_CODE). */
function readSentence({ INVOC_STRING, INTENT_ARGS }: IntentDefinition): (string | IntentArgument)[] {
  const longestFirst = [...INTENT_ARGS].sort((one, other) => other.ARG_NAME.length - one.ARG_NAME.length)
  const parts: (string | IntentArgument)[] = []
  let words = ''
  for (let at = 0; at < INVOC_STRING.length; ) {
    const gap = longestFirst.find(({ ARG_NAME }) => ARG_NAME && INVOC_STRING.startsWith(`:${ARG_NAME}`, at))
    if (gap) {
      parts.push(words, gap)
      words = ''
    } else words += INVOC_STRING[at]
    at += gap ? gap.ARG_NAME.length + 1 : 1
  }
  return [...parts, words].filter((part) => part !== '')
}

/** A question that is being filled in. */
export class Invocation {
  readonly parts: readonly (string | IntentArgument)[]
  /** Of all its arguments, also of those that the sentence has no gap for. */
  readonly values: Record<string, string>

  /** `before`: what was filled in already, where the same is asked again. */
  constructor(
    readonly intent: IntentDefinition,
    before: Readonly<Record<string, string>> = {},
  ) {
    this.parts = readSentence(intent)
    this.values = { ...Object.fromEntries(intent.INTENT_ARGS.map((one) => [one.ARG_NAME, valueAtFirst(one)])), ...before }
  }

  get hasGaps(): boolean {
    return this.parts.some((part) => typeof part !== 'string')
  }

  /** The question as it stands in the conversation. */
  get message(): string {
    if (!this.hasGaps) return this.intent.INVOC_DESCR
    return this.parts.map((part) => (typeof part === 'string' ? part : this.values[part.ARG_NAME])).join('')
  }
}
