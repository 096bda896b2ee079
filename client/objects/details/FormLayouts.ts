import type { FormMetadata } from '../../../wire/details/formMetadata.ts'
import { holdsSeveral } from '../lookup/lookupColumns.ts'
import { awaitOptions } from './listOptions.ts'
import type { ObjDetails } from './ObjDetails.ts'

async function withOptions(coming: Promise<FormMetadata | undefined>): Promise<FormMetadata | undefined> {
  const layout = await coming
  if (layout) await awaitOptions(layout)
  return layout
}

/** The layouts of an object's forms, as far as an editor has needed them. The form "-1" holds the tax rows. */
export class FormLayouts {
  readonly layouts = new Map<string, FormMetadata>()
  /** Form -> the names of its key fields, joined by "~". */
  readonly keyFields = new Map<string, string>()
  readonly #coming = new Map<string, Promise<FormMetadata | undefined>>()

  constructor(readonly details: ObjDetails) {}

  /** Takes over the layout of a form unless it is here; several may wait for it. False: there is none to be had. */
  async need(form: string, load: () => Promise<FormMetadata | undefined>): Promise<boolean> {
    if (this.layouts.has(form)) return true
    const coming = this.#coming.get(form) ?? withOptions(load())
    this.#coming.set(form, coming)
    const metadata = await coming
    this.#coming.delete(form)
    if (metadata) this.setFormColumnInfo(form, metadata)
    return metadata !== undefined
  }

  /** None as long as its layout isn't here. */
  columnsOf = (form: number): FormMetadata['ColumnObject'] => this.layouts.get(String(form))?.ColumnObject ?? []

  holdsSeveral(form: number, field: string): boolean {
    const column = this.columnsOf(form).find(({ name }) => name === field)
    return column !== undefined && holdsSeveral(column, this.details.getPophelpDescriptor(field))
  }

  setFormColumnInfo(form: string, metadata: FormMetadata): void {
    this.layouts.set(form, metadata)
    if (this.keyFields.has(form)) return
    const marked = metadata.table_column.filter(({ key }) => key.toLowerCase() === 'yes').map(({ name }) => name)
    this.keyFields.set(
      form,
      this.details
        .getFormDetails(form)
        ?.tranIdCol.trim()
        .replace(/\s*[,:~]\s*/g, '~') || marked.join('~'),
    )
  }
}
