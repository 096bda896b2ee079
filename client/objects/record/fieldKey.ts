import { attributeNode } from '../../../wire/records/detailXml.ts'

/** "Detail2.13.qty": form 2, row 13. Others write the same key as "Detail002.013.qty". */
export type FieldId = `Detail${number}.${string}.${string}`

export interface FieldKey {
  form: number
  domID: string
  field: string
  /** Of "qty~protect~": what the server says of the field, in place of its value. */
  flag?: 'protect' | 'visible'
}

/** A field is an element of its row: what can't be the name of one would make the whole row unreadable. */
const pattern = /^Detail(-?\d+)\.(.*)\.([\p{L}_][\p{L}\p{N}_-]*)(?:~(protect|visible)~)?$/su

/** An answer about a row may hold fields of another one, such as the total of the line that it belongs to, by their whole keys. */
export const isWholeKey = (name: string): name is FieldId => /^Detail-?\d+\..*\./.test(name)

export function readFieldKey(key: string): FieldKey {
  const [, form, domID = '', name, flag] = pattern.exec(key) ?? []
  if (!name) throw new Error(`"${key}" is the key of no field.`)
  const field = name.toUpperCase() === attributeNode ? attributeNode : name
  return { form: Number(form), domID, field, flag: flag as FieldKey['flag'] }
}
