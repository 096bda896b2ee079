import type { FormButton } from '../../../wire/details/FormButton.ts'
import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Editor, Place } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { isChoice } from '../rows/choice/offerRows.ts'
import { openInList } from '../rows/inPlace.ts'
import { text } from '../texts.ts'
import { mayDelete, mayEnter } from './mayEnter.ts'

type Name = FormButton['name'] | 'Deselect'

export interface OfferedButton {
  name: Name
  title: string
  press: Press
}

const events: Record<Name, Press['event']> = {
  Next: 'next',
  Previous: 'previous',
  Finish: 'finish',
  Add: 'add',
  Done: 'done',
  Delete: 'delete',
  Cancel: 'cancel',
  Deselect: 'deselect',
  // Nothing is kept on the server before the end of a record.
  Save: 'finish',
}

/** What every place of its kind has, and what it may have where the server lists it. */
const places: Record<
  'newRow' | 'row' | 'chosenRow' | 'choice' | 'filledIn' | 'openInList' | 'subForm' | 'form',
  { own: Name[]; listed: Name[] }
> = {
  newRow: { own: ['Done', 'Cancel'], listed: [] },
  row: { own: ['Done', 'Cancel', 'Delete'], listed: [] },
  chosenRow: { own: ['Done', 'Cancel', 'Deselect'], listed: [] },
  choice: { own: ['Done', 'Cancel'], listed: [] },
  filledIn: { own: ['Done', 'Cancel'], listed: ['Add'] },
  openInList: { own: ['Done', 'Cancel', 'Delete'], listed: ['Add'] },
  subForm: { own: ['Done'], listed: ['Add'] },
  form: { own: [], listed: ['Next', 'Previous', 'Finish', 'Save', 'Add', 'Cancel'] },
}
const harmless: Name[] = ['Next', 'Previous', 'Done']

/** What the user can do with what stands before him. None while there is nothing on screen. */
export function offeredButtons(editor: Editor): OfferedButton[] {
  const { details, place } = editor
  if (!('over' in place)) return []
  const titles = new Map<Name, string>(
    details.buttons.filter(({ formNo }) => formNo === String(place.formNo)).map(({ name, title }) => [name, title]),
  )
  const { own, listed } = places[placeKind(editor, place)]
  const isEntry = mayEnter(editor)
  const isAllowed = (name: Name): boolean => (isEntry ? name !== 'Delete' || mayDelete(editor, place.formNo) : harmless.includes(name))
  const names = [...own, ...listed.filter((name) => titles.has(name))].filter(isAllowed)
  return names.map((name) => {
    const title = titles.get(name)
    // A server that has no words of its own for a button calls it by its name.
    return { name, title: title && title !== name ? title : text[name], press: { event: events[name] } }
  })
}

function placeKind(editor: Editor, place: Extract<Place, { over: unknown }>): keyof typeof places {
  const { formNo, before, kind } = place
  if (!before) return editor.details.isSubForm(formNo) ? 'subForm' : 'form'
  if (kind === 'form' && isChoice(editor, formNo)) {
    const row = editor.rows.get(formNo, place.domID)
    return row && isChosen(row) ? 'chosenRow' : 'choice'
  }
  if (kind === 'form') return before.isNew ? 'newRow' : 'row'
  if (isChoice(editor, formNo)) return 'choice'
  return openInList(place)?.before?.isNew === false ? 'openInList' : 'filledIn'
}
