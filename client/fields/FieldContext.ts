import type { lookupList } from '../../wire/lookups/lookup.ts'
import type { FormDataModel } from '../objects/record/FormDataModel.ts'
import type { FieldId } from '../objects/record/fieldKey.ts'

/** The record that a form belongs to. */
export interface OpenRecord {
  object: string
  editorId: string
  /** The values of its key fields, each followed by ":"; empty for a new one. */
  keys: string
  mode: 'A' | 'E' | 'V'
  /** All fields of the form. Servers leave out of a row what it doesn't have yet. */
  columns?: readonly string[]
  /** Of a sub-form's row: the fields of the row to which it belongs. */
  parentRow?(): Record<string, string> | undefined
  /** What lookups are told of the entry, where it is no record yet: all but the value of the field that asks. */
  writeEntry?(except: string): string
  /** Where the values of its lookups are to be had, if not where those of records are. */
  lookupList?: typeof lookupList
  /** On what all of them depend there: ":CITY,:STATE". */
  input?: string
}

/** What a field knows of the place where it stands. */
export interface FieldContext {
  readonly model: FormDataModel
  /** Nothing can be edited. */
  readonly isViewed: boolean
  /** Lookups need the record. Without one, values can only be typed. */
  readonly record?: OpenRecord
  /**
   * The user is done with a field whose value was `before`. Without `before` the value is the same, but stands for another row of the
   * field's lookup, such as another lot, and what follows from it is to be worked out anew. A cell of a small table is told of by a key
   * of its own: "Detail2.13.1.batch" for row 1 of the table in row 13. `since`: he has left it then, and what he has entered later stays.
   */
  changed(field: FieldId, before?: string, since?: number): void
  /** Whether the server is asked what follows from a new value of the field. */
  asksServer?(field: FieldId): boolean
  /** What the lookup of a field says of a typed value is on its way: what its user does next is to wait for that. */
  awaitLookup?(coming: Promise<void>): void
  /** Nothing is missing in a row that its user hasn't chosen. */
  mayStayEmpty?(): boolean
  /** Ends with the drawn form. */
  readonly until: AbortSignal
}
