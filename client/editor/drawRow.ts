import { html, render } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { language } from '../core/language.ts'
import type { Content } from '../core/WallToWallPanel.ts'
import type { Editor } from './Editor.ts'
import type { Descriptor } from './fields/Descriptor.ts'
import { isNumber, readNumber } from './fields/numberText.ts'
import { deselecteDispMetadata, rowIcon } from './ParentUtil/deselecteDispMetadata.ts'
import { pressButton } from './runOrder.ts'

/** A row by its title, with its figures; a tap opens it. It is drawn again when the server works out other values for it. */
export function drawRow(editor: Editor, fields: readonly Descriptor[], formNo: number, domID: string, until: AbortSignal): HTMLElement {
  const { model, details } = editor
  const element = Object.assign(document.createElement('button'), { className: 'row' })
  element.onclick = () => pressButton(editor, { event: 'open', form: formNo, row: domID })
  const template = details.getFormDetails(formNo)?.dispMetadata ?? ''
  // A template of the server's own making says all that there is to be said.
  const shown = template.includes('<html>')
    ? []
    : fields.filter(({ name, label, hidden }) => label && !hidden && !template.includes(`{${name}}`))

  const draw = (): void => {
    const row = model.buildRowMap(formNo, domID)
    const title = deselecteDispMetadata(details, formNo, row)
    const words = title.textContent ?? ''
    const filled = shown.filter(({ id }) => model.get(id).value.trim() && model.get(id).visible)
    // What stands last among the figures of a line is what they come to.
    const amount = filled.findLast(isNumber)
    const others = filled
      .filter((field) => field !== amount)
      .map((field) => `${field.label} ${shownValue(editor, field)}`.replaceAll(' ', '\u00a0'))
    render(
      html`${guard([words], () => rowIcon(details, formNo, row, words))}
        <span class="mainfeedStyle">${title}<small class="subfeedStyle">${others.join(' · ')}</small></span>
        ${amount && drawAmount(editor, amount)}`,
      element,
    )
  }
  for (const { id } of fields) model.watch(id, draw, until)
  draw()
  return element
}

const drawAmount = (editor: Editor, field: Descriptor): Content =>
  html`<span class="amount"><strong>${shownValue(editor, field)}</strong><small>${field.label}</small></span>`

/** In words where it has some, and amounts so that they can be read at a glance. */
function shownValue({ model }: Editor, field: Descriptor): string {
  const { value } = model.get(field.id)
  for (const [words, kept] of field.options ?? []) if (kept === value) return words
  const number = isNumber(field) ? readNumber(value) : Number.NaN
  if (Number.isNaN(number)) return value
  return number.toLocaleString(language, { minimumFractionDigits: field.precision, maximumFractionDigits: Math.max(field.precision, 3) })
}
