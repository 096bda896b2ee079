import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'

/** What a search leaves of the documents. One without a name of its own is passed by; of its series only the first one counts. */
export const SearchByPipe = {
  transform(list: readonly ContentRecord[] = [], text: string): ContentRecord[] {
    const words = readWords(text)
    return list.filter(({ shDescr, descr, REFERENCES }) => {
      const series = REFERENCES.find(({ refSer }) => refSer)?.refSer ?? ''
      return shDescr !== '' && hasWords([shDescr, descr, series].join('\n'), words)
    })
  },
}
