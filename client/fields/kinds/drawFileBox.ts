import { html, type TemplateResult } from 'lit'
import type { Field } from '../../objects/record/FormDataModel.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldEntry } from '../FieldEntry.ts'

interface Manner {
  /** What may be chosen, as inputs have it; anything when left out. */
  accept?: string
  /** What stands there as long as nothing is chosen. */
  invitation: string
  /** Asked at each touch; always, when left out. */
  mayChoose?(): boolean
  take(file: File, entry: FieldEntry): Promise<void>
  /** Beside the name of the file. */
  picture?: unknown
}

/** A field that takes a file wherever it is touched, and shows its name. A file belongs to a record: without one none can be chosen. */
export function drawFileBox(field: Descriptor, { value, protect }: Field, entry: FieldEntry, manner: Manner): TemplateResult {
  const { accept = '', invitation, mayChoose, take, picture = null } = manner
  const isLocked = entry.isLocked({ protect })
  const onChange = async ({ target }: Event): Promise<void> => {
    const input = target as HTMLInputElement
    const [file] = input.files ?? []
    if (file) await take(file, entry)
    // The same file may be chosen again.
    input.value = ''
  }
  const onClick = (event: Event): void => void (mayChoose?.() === false && event.preventDefault())
  // Without "fieldid": what a file input says of itself is not the value of the field.
  return html`<input id=${field.id} type="file" accept=${accept} ?disabled=${!entry.context.record || isLocked}
      @click=${onClick} @change=${onChange}>
    <div class="photo ${value ? '' : 'none'}"><span>${value || (isLocked ? '' : invitation)}</span>${picture}</div>`
}
