import { errorText } from '../../../kit/log.ts'
import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import type { IntentArgument } from '../../../wire/assistant/intents.ts'
import { afterLoading } from '../../host/afterLoading.ts'
import { type PophelpReply, PophelpService } from '../../host/lookups/PophelpService.ts'
import { filterRows } from '../../host/lookups/readChoices.ts'
import { valueIn } from '../../host/lookups/readLookupItem.ts'

type Rows = Extract<PophelpReply, { kind: 'rows' }>

/** What can be put into the gaps of questions. Each data model is asked for once; one that doesn't come is asked for again. */
export class ArgumentValues {
  readonly #known = new Map<string, Promise<Rows | undefined>>()

  /** The values that have all typed words in them, and go with what else has been filled in. */
  async filterInputSuggestion(text: string, argument: IntentArgument, values: Readonly<Record<string, string>>): Promise<string[]> {
    const { data_model_name: name, fieldName } = argument
    const reply = name ? await this.#rowsOf(name) : undefined
    if (!reply) return []
    const words = readWords(text)
    try {
      const found = new Set(filterRows(reply.rows, reply.filter, values).map((row) => valueIn(row, fieldName)))
      return [...found].filter((value) => value && value !== text && hasWords(value, words))
    } catch (error) {
      console.error(`Filter of ${name}: ${errorText(error)}`)
      return []
    }
  }

  #rowsOf(name: string): Promise<Rows | undefined> {
    const known = this.#known.get(name) ?? this.#load(name)
    this.#known.set(name, known)
    return known
  }

  async #load(name: string): Promise<Rows | undefined> {
    const reply = await afterLoading(PophelpService.getRows(name, true))
    if (reply.kind === 'rows') return reply
    this.#known.delete(name)
    return undefined
  }
}
