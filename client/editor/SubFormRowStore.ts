import type { Editor, Place } from './Editor.ts'
import { storedRows } from './storedForms.ts'

/** A row by its field names. */
export type RowMap = Record<string, string>

/** The rows of sub-forms by what they belong to. They lie in the stored XML of their forms, and nowhere else. */
export class SubFormRowStore {
  /** The sub-forms that take no entries for a row: "<formNo>:<parent key value>". */
  readonly protectedKeys = new Set<string>()

  constructor(private readonly editor: Pick<Editor, 'model' | 'details'>) {}

  clear = (): void => this.protectedKeys.clear()

  /** The sub-forms of a form. */
  formsOf(formNo: number): number[] {
    const { details } = this.editor
    const forms = details.forms.map(({ no }) => Number(no))
    return forms.filter((form) => details.isSubForm(form) && details.getParentFormNo(form) === formNo)
  }

  /** The column whose value the rows of a sub-form share with the row that they belong to. Without one they belong to the whole record. */
  parentKeyCol = (formNo: number): string =>
    this.editor.details.isSubForm(formNo) ? (this.editor.details.getFormDetails(formNo)?.parentKeyCol.trim() ?? '') : ''

  /** What the rows of a sub-form have in that column when they belong to this row. */
  parentOf = (formNo: number, row: RowMap): string => row[this.parentKeyCol(formNo)] ?? ''

  /** The same of what stands before the user. */
  parentIn(formNo: number, place: Place): string | undefined {
    if (place.kind === 'form') return this.parentOf(formNo, this.editor.model.buildRowMap(place.formNo, place.domID))
    return place.kind === 'rows' ? place.parent : undefined
  }

  /** All rows of a form where nothing is said of their parent. */
  get(formNo: number, parent?: string): (RowMap & { domID: string })[] {
    const column = this.parentKeyCol(formNo)
    const rows = storedRows(this.editor, formNo).map(({ domID, fields }) => ({
      ...Object.fromEntries([...fields].map(([name, { value }]) => [name, value])),
      domID,
    }))
    return column && parent !== undefined ? rows.filter((row) => this.parentOf(formNo, row) === parent) : rows
  }
}
