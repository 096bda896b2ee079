import { fillTemplate } from '../../../../kit/texts/fillTemplate.ts'
import { readList } from '../../../../kit/texts/lists.ts'
import { hasWords, plainText, readWords } from '../../../../kit/texts/plainText.ts'
import { lookupAt } from '../../../../wire/lookups/lookup.ts'
import { readDataModel } from '../../../../wire/lookups/readDataModel.ts'
import { askServer, type HostAnswer } from '../../askServer.ts'
import { type Row, readLookupItem, valueIn, type Wanted } from '../../lookups/readLookupItem.ts'

/** How rows become suggestions. Texts name columns: "<strg_name>  (<locality_descr>)". */
export interface DisplayMetadata {
  suggestMetadata: string
  /** One column, or several joined by ",". */
  valueFields: string
  chipMetadata: string
}

export interface Suggestion {
  value: string
  displaySuggestText: string
  displayChipText: string
  /** A path on the server; "ERROR" once it has turned out that there is no picture. */
  image: string
  data: Row
}

export function transformData(rows: readonly Row[], isPophelp: boolean, metadata?: DisplayMetadata, wanted?: Wanted): Suggestion[] {
  const all = isPophelp ? readDataModel(rows).rows : rows
  return all.map((data) => {
    const column = (name: string): string => valueIn(data, name)
    const { id, label } = readLookupItem(data, wanted)
    return {
      value: metadata ? readList(String(metadata.valueFields)).map(column).join() : id,
      displaySuggestText: metadata ? fillTemplate(metadata.suggestMetadata, '<x>', column) : label,
      displayChipText: metadata ? fillTemplate(metadata.chipMetadata, '<x>', column) : label,
      image: column('image'),
      data,
    }
  })
}

/** What the server has for an address. */
export async function getChipListData(
  address: string,
  isPophelp: boolean,
  metadata?: DisplayMetadata,
  wanted?: Wanted,
): Promise<HostAnswer<Suggestion[]>> {
  const answer = await askServer(lookupAt, { path: address })
  return answer.kind === 'reply' ? { ...answer, reply: transformData(answer.reply.rows, isPophelp, metadata, wanted) } : answer
}

/** Those that hold all typed words, in their texts or in what they stand for. */
export function filterData(entries: readonly Suggestion[], typed: string): readonly Suggestion[] {
  const words = readWords(typed)
  if (!words.length) return entries
  return entries.filter(({ displaySuggestText, value }) => hasWords(`${displaySuggestText}\n${value}`, words))
}

/** The pasted codes that none of the entries stands for. They are parted by lines and signs, and by blanks where no code has those in it. */
export function findUnknown(pasted: string, entries: readonly Suggestion[]): string[] {
  const known = new Set(entries.map(({ value }) => plainText(value).trim()))
  const isUnknown = (code: string): boolean => code !== '' && !known.has(plainText(code).trim())
  const codes = pasted.split(/[\n\r\t,;]+/).filter(isUnknown)
  return [...new Set(codes.flatMap((code) => code.split(/\s+/).filter(isUnknown)))]
}
