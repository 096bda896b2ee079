import { debug, logged } from '../../../kit/log.ts'
import { textOf } from '../../../kit/texts/xml.ts'
import { type RecordRow, readRecordRows } from '../../../wire/records/recordRows.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'

/** The offline steps of a transaction: the rows that are entered without a network, row id -> XML, in the order in which they came. */
export class MZynOffline {
  readonly rows = new Map<string, string>()
  /** "<scope object>_<field>" -> JSON. */
  readonly scopeData = new Map<string, string>()

  constructor(readonly object: string) {}

  /** Takes in the rows of a form. A row that is known already keeps its place. */
  insertRowDataOffline(rowDataXML: string): void {
    for (const row of readRecordRows(rowDataXML)) this.rows.set(this.#rowId(row), row.element.outerHTML)
  }

  remove(rowId: string): void {
    debug(`RowId Getting removed[${rowId}]`)
    this.rows.delete(rowId)
  }

  /** The rows of one form, of a sub-form those of one parent key; without a form all of them. */
  xml(form?: number, parent?: string): string {
    const isMeant = (rowId: string): boolean => {
      const [ofForm, , ...ofParent] = rowId.split('.')
      return (form === undefined || ofForm === String(form)) && (parent === undefined || ofParent.join('.') === parent)
    }
    return [...this.rows].flatMap(([rowId, xml]) => (isMeant(rowId) ? xml : [])).join('')
  }

  dropForm(form: number): void {
    for (const rowId of [...this.rows.keys()]) if (rowId.startsWith(`${form}.`)) this.rows.delete(rowId)
  }

  /** Field name -> value, of the first form. */
  getOfflineFormDataMap(): Map<string, string> | undefined {
    const read = (): Map<string, string> => {
      const fields = readRecordRows(this.xml(1)).flatMap(({ element }) => [...element.children])
      return new Map(fields.map((field) => [field.nodeName, field.textContent ?? '']))
    }
    const tell = (error: string): void => void ZynAlert.showAlert(`Exception in getOfflineFormDataMap :: ${error}`)
    return logged('MZynOffline', 'getOfflineFormDataMap', read, tell)
  }

  /** "<form>.<domID>", and for what belongs to a row of another form, ".<parent key value>". */
  #rowId({ form, domID, element }: RecordRow): string {
    const details = ObjDetails.getObjDetails(this.object)
    const parentKeyCol = details.isSubForm(form) ? details.getFormDetails(form)?.parentKeyCol.trim() : ''
    return [form, domID, ...(parentKeyCol ? [textOf(element, parentKeyCol)] : [])].join('.')
  }
}
