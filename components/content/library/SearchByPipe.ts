import { plainText } from '../../../kit/texts/plainText.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'

/** What a search leaves of the documents. One without a name of its own is passed by; of its series only the first one counts. */
export const SearchByPipe = {
  transform(list: readonly ContentRecord[] = [], text: string): ContentRecord[] {
    const wanted = plainText(text.trim())
    return list.filter(({ shDescr, descr, REFERENCES }) => {
      const series = REFERENCES.find(({ refSer }) => refSer)?.refSer ?? ''
      return shDescr !== '' && [shDescr, descr, series].some((one) => plainText(one).includes(wanted))
    })
  },
}
