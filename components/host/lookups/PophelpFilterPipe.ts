import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import type { LookupItem } from './readLookupItem.ts'

/** What a search leaves of a list: the rows that hold all typed words, in their code or their name. */
export const PophelpFilterPipe = {
  transform<Item extends LookupItem>(items: readonly Item[] = [], search: string, byLabel = false): readonly Item[] {
    const words = readWords(search)
    if (!words.length) return items
    return items.filter((item) => hasWords(`${item.id}\n${item[byLabel ? 'label' : 'value']}`, words))
  },
}
