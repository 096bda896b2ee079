import type { FormDataModel } from '../../objects/FormDataModel.ts'
import type { FieldId } from '../../objects/fieldKey.ts'

/** What a field knows of the place where it stands. */
export interface FieldContext {
  readonly model: FormDataModel
  /** Nothing can be edited. */
  readonly isViewed: boolean
  /** The user is done with a field, and its value is another than before. */
  changed(field: FieldId, before: string): void
  /** Ends with the drawn form. */
  readonly until: AbortSignal
}
