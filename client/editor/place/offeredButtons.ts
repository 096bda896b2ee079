import type { FormButton } from '../../../wire/details/FormButton.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { text } from '../texts.ts'

type Name = FormButton['name']

export interface OfferedButton {
  name: Name
  title: string
  press: Press
}

const events: Record<Name, Press['event']> = {
  ...{ Next: 'next', Previous: 'previous', Finish: 'finish', Add: 'add' },
  ...{ Done: 'done', Delete: 'delete', Cancel: 'cancel' },
  // Nothing is kept on the server before the end of a record.
  Save: 'finish',
}

/** What every place of its kind has, and what it may have where the server lists it. */
const places: Record<'newRow' | 'row' | 'choice' | 'subForm' | 'form', { own: Name[]; listed: Name[] }> = {
  newRow: { own: ['Done', 'Cancel'], listed: [] },
  row: { own: ['Done', 'Cancel'], listed: ['Delete'] },
  choice: { own: ['Done', 'Cancel'], listed: [] },
  subForm: { own: ['Done'], listed: ['Add'] },
  form: { own: [], listed: ['Next', 'Previous', 'Finish', 'Save', 'Add', 'Cancel'] },
}
const harmless: Name[] = ['Next', 'Previous', 'Done']

/** What the user can do with what stands before him. None while there is nothing on screen. */
export function offeredButtons({ details, place, mode }: Editor): OfferedButton[] {
  if (!('over' in place)) return []
  const titles = new Map(details.buttons.filter(({ formNo }) => formNo === String(place.formNo)).map(({ name, title }) => [name, title]))
  const { before } = place
  const ownKind = place.kind === 'rows' ? 'choice' : before?.isNew ? 'newRow' : 'row'
  const kind = before ? ownKind : details.isSubForm(place.formNo) ? 'subForm' : 'form'
  const { own, listed } = places[kind]
  // Without the right to edit, a row that was opened by itself can only be closed again.
  const isAllowed = (name: Name): boolean => (mode === 'V' ? harmless.includes(name) : !before || name === 'Cancel' || details.canEdit)
  const names = [...own, ...listed.filter((name) => titles.has(name))].filter(isAllowed)
  return names.map((name) => {
    const title = titles.get(name)
    // A server that has no words of its own for a button calls it by its name.
    return { name, title: title && title !== name ? title : text[name], press: { event: events[name] } }
  })
}
