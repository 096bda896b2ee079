import { readList } from '../../../kit/texts/lists.ts'
import type { FormMetadata } from '../../../wire/details/formMetadata.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldContext } from '../FieldContext.ts'
import { drawFields, type FieldList } from './drawFields.ts'
import { followWidth } from './followWidth.ts'
import { createGroupBox, type GroupBox } from './ZynGroupBox.ts'

/** What a form is drawn from, in editors, in rows of a feed and as criteria of a report. */
interface DrawnForm {
  layout: FormMetadata
  fields: readonly Descriptor[]
  context: FieldContext
  /** Also what lies in closed boxes is there at once: a function of the page reckons with it. */
  isWhole?: boolean
}

/** Fields that stand together: those of a group box, or what lies between two of them. */
interface Section {
  box?: FormMetadata['GroupBox'][number]
  fields: Descriptor[]
}
interface DrawnSection {
  /** The name of its box, if it has one: two boxes may have the same caption. */
  name?: string
  fields: readonly Descriptor[]
  list: FieldList
  box?: GroupBox
}
const drawn = new WeakMap<Element, readonly DrawnSection[]>()
/** How each form was drawn last: its boxes stay as the user left them when he comes back, or goes on to its next row. */
const lately = new WeakMap<FormMetadata, readonly DrawnSection[]>()

/** More fields than a phone shows. Those for which only a tablet has room come with the next frame. */
const atOnce = 30

/** Fields in their rows and group boxes. What lies far outside the window, or in a closed box, is drawn when it comes near. */
export function drawFreeForm({ layout, fields, context, isWhole }: DrawnForm): HTMLElement {
  const element = Object.assign(document.createElement('div'), { className: 'freeFormContentOneColumn freeformColumnContainer' })
  const wasOpen = new Map(lately.get(layout)?.map(({ name, box }) => [name, box?.isOpen()]))
  let missing = atOnce
  let isFirst = true
  const sections = divide(layout, fields).map(({ box: described, fields }) => {
    // The first box leads the form, unless there is something to be seen above it.
    const isOpen = !described || (wasOpen.get(described.name) ?? isFirst)
    const isSeen = fields.some(({ id }) => context.model.get(id).visible)
    if (isSeen) isFirst = false
    // A section takes no room while all that is drawn in it is hidden.
    const list = drawFields(fields, context, isSeen && !isWhole ? (isOpen ? missing : 0) : fields.length)
    if (isOpen) missing = Math.max(missing - fields.length, 0)
    const box = described && createGroupBox(described.text.trim(), list.element, isOpen, context.until)
    element.append(box?.element ?? list.element)
    return { name: described?.name, fields, list, box }
  })
  drawn.set(element, sections)
  lately.set(layout, sections)
  const hidden = fields.filter((field) => field.hidden)
  element.append(drawHidden(hidden, context))
  followWidth(element, context.until)
  return element
}

/** The element of a field. The box that it lies in is opened, and what is still missing up to it is drawn. */
export function bringOut(form: Element, id: FieldId): Element | null {
  const section = drawn.get(form)?.find(({ fields }) => fields.some((field) => field.id === id))
  section?.box?.toggle(true)
  section?.list.drawUntil(id)
  return form.querySelector(`#${CSS.escape(id)}`)
}

/** In the order of the form; a box stands where its first field would. */
function divide({ GroupBox, group }: FormMetadata, fields: readonly Descriptor[]): Section[] {
  const boxes = new Map(GroupBox.filter(({ text }) => text.trim()).map((box) => [box.name, box]))
  const boxOf = new Map(group.flatMap(({ name, columns }) => readList(columns).map((column) => [column, boxes.get(name)])))
  const sections: Section[] = []
  for (const field of fields) {
    if (field.hidden) continue
    const box = boxOf.get(field.name)
    const known = box ? sections : sections.slice(-1)
    const section = known.find((one) => one.box === box)
    if (section) section.fields.push(field)
    else sections.push({ box, fields: [field] })
  }
  return sections
}

/** Hidden fields are inputs, too: scripts of the page read them, and tell what they have written there. */
export function drawHidden(fields: readonly Descriptor[], { model, until }: FieldContext): HTMLElement {
  const panel = Object.assign(document.createElement('div'), { hidden: true })
  for (const { id } of fields) {
    const input = Object.assign(document.createElement('input'), { type: 'hidden', id, value: model.get(id).value })
    model.watch(id, ({ value }) => Object.assign(input, { value }), until)
    input.addEventListener('input', () => model.type(id, input.value))
    panel.append(input)
  }
  return panel
}
