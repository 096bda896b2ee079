import type { FormButton } from '../../wire/FormButton.ts'
import type { Editor } from './Editor.ts'
import type { Press } from './order.ts'
import { text } from './texts.ts'

export interface OfferedButton {
  name: FormButton['name']
  title: string
  press: Press
}

const events: Record<OfferedButton['name'], Press['event']> = {
  ...{ Next: 'next', Previous: 'previous', Finish: 'finish', Add: 'add' },
  ...{ Done: 'done', Delete: 'delete', Cancel: 'cancel' },
  // Nothing is kept on the server before the end of a record.
  Save: 'finish',
}

/** What stands before the user offers these: as the server lists them, fit for what he may do. */
export function offeredButtons({ details, place, mode }: Editor): OfferedButton[] {
  if (!('over' in place)) return []
  const { formNo } = place
  const listed = new Map(details.buttons.filter((one) => one.formNo === String(formNo)).map(({ name, title }) => [name, title]))
  const isRow = place.kind === 'form' && details.hasSeveralRows(formNo)

  // What belongs to a form, or to a row of it, ends on its own; the record goes on from there.
  const isPart = isRow || details.isSubForm(formNo)
  const names: OfferedButton['name'][] = isPart
    ? ['Done', ...(isRow ? (['Cancel', 'Delete'] as const) : (['Add'] as const))]
    : [...listed.keys()]
  const isOffered = (name: OfferedButton['name']): boolean => {
    if (mode === 'V') return ['Next', 'Previous', 'Done'].includes(name)
    return listed.has(name) || name === 'Done' || name === 'Cancel'
  }
  return names.filter(isOffered).map((name) => {
    const title = listed.get(name)
    // A server that has no words of its own for a button calls it by its name.
    return { name, title: title && title !== name ? title : text[name], press: { event: events[name] } }
  })
}
