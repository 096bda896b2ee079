import { readList } from '../../../kit/texts/lists.ts'
import { lookupPicture } from '../../objects/lookup/drawLookupRow.ts'
import { lookupValue } from '../../objects/lookup/lookupColumns.ts'
import { readFieldKey } from '../../objects/record/fieldKey.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { lookupOf } from './lookupOf.ts'

const drawn = new WeakMap<FieldEntry, HTMLElement>()

/** What stands beside the value of a lookup: its picture, and what its list says of it where the form has no field for that. */
export function lookupAside(entry: FieldEntry): HTMLElement | undefined {
  const { field, context } = entry
  const { POPHELP_COLS = '', THUMB_ALT_COL, THUMB_IMAGE_COL } = field.lookup ?? {}
  if (!context.record || !(POPHELP_COLS || THUMB_ALT_COL)) return undefined
  const known = drawn.get(entry)
  if (known) return known

  const element = document.createElement('div')
  drawn.set(entry, element)
  const { form, domID } = readFieldKey(field.id)
  const draw = (): void => {
    const lookup = lookupOf(field, context)!
    const { value, chosen } = entry
    const row = context.model.buildRowMap(form, domID)
    // The field may have got another value since the choice.
    const about = chosen && lookupValue(lookup, chosen) === value ? chosen : undefined
    // While somebody types the next value, the picture in the form's row still belongs to the one before.
    const picture = value && (about || !entry.isTyping) ? lookupPicture(lookup, { ...about, ...row }) : undefined
    picture?.classList.add('customMenuImage', 'customImgEditor')
    picture?.classList.toggle('customMenuImageNoLabel', !field.label)
    const label = readList(POPHELP_COLS).flatMap((column) => (column in row ? [] : (about?.[column] ?? [])))
    const words = Object.assign(document.createElement('p'), { textContent: label.join(' ') })
    element.replaceChildren(...(picture ? [picture] : []), ...(label.length ? [words] : []))
  }
  for (const name of new Set([field.name, THUMB_ALT_COL, THUMB_IMAGE_COL]))
    if (name) context.model.watch(`Detail${form}.${domID}.${name}`, draw, context.until)
  draw()
  return element
}
