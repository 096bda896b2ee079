import { html, type TemplateResult } from 'lit'
import { until } from 'lit/directives/until.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { fillListBoxFromDataModel } from '../../objects/lookup/fillListBoxFromDataModel.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldKind } from '../FieldKind.ts'
import { findOption } from '../values/findOption.ts'

const sundryTypes = ['Tax Authority', 'Loan Party', 'Transporter', 'Sales Person', 'Strategic Customer']
const sundries: Options = sundryTypes.map((type) => [type, type])
const isSundry = ({ format }: Descriptor): boolean => format === '[sundry_type]'

/** Options that haven't come with the layout are loaded once, however often the field is drawn. */
const loaded = new WeakMap<Descriptor, Promise<Answer<Options>>>()
/** Fields whose user knows why there is nothing to choose from. */
const told = new WeakSet<Descriptor>()

async function load(field: Descriptor, isLocked: boolean): Promise<Options> {
  const coming = loaded.get(field) ?? fillListBoxFromDataModel(field.source)
  loaded.set(field, coming)
  const answer = await coming
  if (answer.kind === 'reply') return answer.reply
  if ('message' in answer && !isLocked && !told.has(field)) {
    told.add(field)
    void ZynAlert.showAlert(`RequestException : Reading json file.\n\n${answer.message}`)
  }
  return []
}

/** A field with values to choose from. */
export const listBox: FieldKind = {
  name: 'listBox',
  fits: (field) => field.options !== undefined || field.source !== '' || isSundry(field),
  draw(field, state, entry) {
    const known = isSundry(field) ? sundries : field.options
    const isLocked = entry.isLocked(state)
    const withOptions = <Drawn>(draw: (options: Options) => Drawn) =>
      known ? draw(known) : until(load(field, isLocked).then(draw), draw([]))
    if (isLocked) return drawLocked(field, state.value, withOptions)
    return html`<select id=${field.id} fieldid=${field.id} class="materializedListBoxEditor fontstylewidget" ?required=${field.required}
      @change=${({ target }: Event) => entry.choose((target as HTMLSelectElement).value)}>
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
