import { html, type TemplateResult } from 'lit'
import { until } from 'lit/directives/until.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { fillListBoxFromDataModel } from '../../objects/lookup/fillListBoxFromDataModel.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldKind } from '../FieldKind.ts'
import { findOption } from '../values/findOption.ts'

const sundryTypes = ['Tax Authority', 'Loan Party', 'Transporter', 'Sales Person', 'Strategic Customer']
const sundries: Options = sundryTypes.map((type) => [type, type])
const isSundry = ({ format }: Descriptor): boolean => format === '[sundry_type]'

/** Options that haven't come with the layout. They are asked for once, however often the field is drawn, and anew whenever its user comes to it without them. */
interface LateOptions {
  coming: Promise<Options>
  ask(isLocked: boolean): Promise<void>
}
const late = new WeakMap<Descriptor, LateOptions>()

function awaitOptions(field: Descriptor, isLocked: boolean): LateOptions {
  const known = late.get(field)
  if (known) return known
  let take: (options: Options) => void
  let isAsked = false
  let isTold = false
  const coming = new Promise<Options>((resolve) => (take = resolve))
  const ask = async (isLocked: boolean): Promise<void> => {
    if (isAsked) return
    isAsked = true
    const answer = await fillListBoxFromDataModel(field.source)
    if (answer.kind === 'reply') return take(answer.reply)
    isAsked = false
    if (!('message' in answer) || isLocked || isTold) return
    isTold = true
    void ZynAlert.showAlert(`RequestException : Reading json file.\n\n${answer.message}`)
  }
  late.set(field, { coming, ask })
  void ask(isLocked)
  return { coming, ask }
}

/** A field with values to choose from. */
export const listBox: FieldKind = {
  name: 'listBox',
  fits: (field) => field.options !== undefined || field.source !== '' || isSundry(field),
  draw(field, state, entry) {
    const known = isSundry(field) ? sundries : field.options
    const isLocked = entry.isLocked(state)
    const options = known ? undefined : awaitOptions(field, isLocked)
    const withOptions = <Drawn>(draw: (options: Options) => Drawn) => (options ? until(options.coming.then(draw), draw([])) : draw(known!))
    if (isLocked) return drawLocked(field, state.value, withOptions)
    return html`<select id=${field.id} fieldid=${field.id} class="materializedListBoxEditor fontstylewidget" ?required=${field.required}
      @focus=${() => options?.ask(false)} @change=${({ target }: Event) => entry.choose((target as HTMLSelectElement).value)}>
      ${withOptions((options) => drawOptions(field.id, options, state.value))}
    </select>`
  },
  words: (value, field) => findOption(isSundry(field) ? sundries : (field.options ?? []), value)?.[0] ?? value.trim(),
  mark: (_, state, entry) => (entry.isLocked(state) ? null : icon(chevronDown)),
}

/** The words can be read like any other text. Scripts of the page find the kept value under the field's id, as in an open list. */
const drawLocked = (
  { id, label }: Descriptor,
  value: string,
  withOptions: (draw: (options: Options) => string) => unknown,
): TemplateResult =>
  html`<input readonly class="materializedListBoxEditor fontstylewidget" aria-label=${label}
      .value=${withOptions((options) => findOption(options, value)?.[0] ?? value)}>
    <input type="hidden" id=${id} fieldid=${id} .value=${value}>`

/** A value that isn't offered any more stays what it is until the user chooses another. */
function drawOptions(id: string, options: Options, value: string): TemplateResult {
  const [, chosen] = findOption(options, value) ?? ['', value]
  const isOffered = (kept: string): boolean => options.some(([, one]) => one === kept)
  const missing = ['', chosen].filter((kept, index, all) => !isOffered(kept) && all.indexOf(kept) === index)
  return html`${missing.map((kept) => html`<option value=${kept} .selected=${kept === chosen}>${kept}</option>`)}
    ${options.map(([shown, kept], index) => html`<option id="${id}_Id_${index}" value=${kept} .selected=${kept === chosen}>${shown}</option>`)}`
}
