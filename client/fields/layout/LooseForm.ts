import type { FormMetadata } from '../../../wire/details/formMetadata.ts'
import { FormDataModel } from '../../objects/record/FormDataModel.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Descriptor } from '../Descriptor.ts'
import { drawField } from '../drawField.ts'
import type { FieldContext, OpenRecord } from '../FieldContext.ts'
import { checkField, fillUntouched } from '../values/checkField.ts'
import { bringOut, drawFreeForm } from './drawFreeForm.ts'

/** A field that stands in no layout. */
export const plainField = (id: FieldId, label: string, more: Partial<Descriptor> = {}): Descriptor => ({
  id,
  name: id.slice(id.lastIndexOf('.') + 1),
  label,
  type: '',
  format: '',
  length: 0,
  precision: 0,
  required: false,
  fixed: false,
  hidden: false,
  editStyle: '',
  source: '',
  multiValue: '',
  textCase: '',
  initial: '',
  ...more,
})

/** Fields that are drawn and checked like those of a record, and belong to none. */
export class LooseForm {
  /** Holds the values, as that of a record does: kinds of field read them there. */
  readonly model = new FormDataModel()
  readonly #context: FieldContext
  readonly #elements = new Map<FieldId, HTMLElement>()
  /** All fields of a layout. */
  #whole?: HTMLElement

  /** `changed`: the user is done with a field and has changed it. */
  constructor(until: AbortSignal, changed: (id: FieldId) => void, record?: OpenRecord) {
    this.#context = { model: this.model, isViewed: false, record, changed, until }
  }

  /** Its element, which is made once, with the value that it has at first. */
  draw(field: Descriptor, value = '', styles = ''): HTMLElement {
    const known = this.#elements.get(field.id)
    if (known) return known
    this.set(field.id, value)
    const element = drawField(field, this.#context)
    if (styles) element.classList.add(...styles.split(' '))
    this.#elements.set(field.id, element)
    return element
  }

  /** Fields that have a layout, in its rows and boxes, each with the value that it has at first. */
  drawWhole(layout: FormMetadata, fields: readonly Descriptor[]): HTMLElement {
    this.model.setFormNo(1)
    this.model.setDomId('1')
    this.model.take(fields.map(({ id, initial }) => [id, { value: initial }]))
    this.#whole = drawFreeForm({ layout, fields, context: this.#context })
    return this.#whole
  }

  /** The field is another one from now on, and begins anew. */
  forget(id: FieldId): void {
    this.#elements.delete(id)
  }

  value = (id: FieldId): string => this.model.get(id).value.trim()
  set = (id: FieldId, value: string): void => this.model.take([[id, { value, error: '' }]])

  /** Marks what is wrong in these fields, and gives back the first that has something. */
  findFault(fields: readonly Descriptor[]): Descriptor | undefined {
    fillUntouched(this.model, fields)
    const errors = fields.map((field) => [field, checkField(field, this.value(field.id))] as const)
    this.model.take(errors.map(([{ id }, error]) => [id, { error }]))
    return errors.find(([, error]) => error)?.[0]
  }

  mark = (id: FieldId, error: string): void => this.model.take([[id, { error }]])

  focus(id: FieldId): void {
    const element = this.#elements.get(id) ?? (this.#whole && bringOut(this.#whole, id)?.closest('.field'))
    element?.querySelector<HTMLElement>('input, select, textarea')?.focus()
  }
}
