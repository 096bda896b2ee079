import { type FormMetadata, readOptions } from '../../wire/formMetadata.ts'
import type { ObjDetails } from './ObjDetails.ts'

/** The layouts of an object's forms, as an editor needs them. The form "-1" holds the tax rows. */
export class FormLayouts {
  readonly layouts = new Map<string, FormMetadata>()
  /** "<formNo>:<column>" -> what can be chosen there: the text that is shown -> the value that is kept. */
  readonly columnOptions = new Map<string, ReadonlyMap<string, string>>()
  /** Form -> the names of its key fields, joined by "~". */
  readonly keyFields = new Map<string, string>()

  constructor(readonly details: ObjDetails) {}

  setFormColumnInfo(form: string, metadata: FormMetadata): void {
    this.layouts.set(form, metadata)
    for (const { name, values } of metadata.table_column) if (values) this.columnOptions.set(`${form}:${name}`, readOptions(values))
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
