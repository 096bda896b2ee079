import { readList } from '../../../kit/texts/lists.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'

/** Which kept reply answers a form: one for each set of values that the form's key fields had in the request. */
export class StorageKeyBuilder {
  constructor(private readonly details: ObjDetails) {}

  /** Nothing: the reply isn't kept. */
  getStorageKey(form: string | number, request: string): string | undefined {
    const fields = readList(this.details.getFormDetails(form)?.storageKeyMetadata)
    if (!fields.length || !request) return undefined
    const pieces = request.split('&').map((piece) => piece.split('='))
    const values = fields.flatMap((field) => {
      const piece = pieces.find(([name = '']) => fieldOf(name) === field)
      return piece ? `${piece[1] ?? ''}_` : []
    })
    return `${this.details.name}_${form}_${values.join('')}`
  }
}

/** The field itself in "Detail1_SEP1_2_SEP1_item_code" and "Detail1.2.item_code". */
const fieldOf = (name: string): string => name.split(/\.|_SEP1_/).at(-1)!
