import type { FormMetadata } from '../../../wire/details/formMetadata.ts'
import { holdsSeveral } from '../lookup/lookupColumns.ts'
import type { ObjDetails } from './ObjDetails.ts'

/** The layouts of an object's forms, as an editor needs them. The form "-1" holds the tax rows. */
export class FormLayouts {
  readonly layouts = new Map<string, FormMetadata>()
  /** Form -> the names of its key fields, joined by "~". */
  readonly keyFields = new Map<string, string>()

  constructor(readonly details: ObjDetails) {}

  holdsSeveral(form: number, field: string): boolean {
    const column = this.layouts.get(String(form))?.ColumnObject.find(({ name }) => name === field)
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
