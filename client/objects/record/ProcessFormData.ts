import { logged } from '../../../kit/log.ts'
import { type DetailRow, normalDomID, readDetails, writeDetail } from '../../../wire/records/detailXml.ts'

/** The rows that were selected in the forms of a process, each as the XML that its end sends. */
export class ProcessFormData {
  readonly #rows = new Map<string, { row: DetailRow; xml: string }>()

  constructor(readonly object: string) {}

  /** Keeps the selected rows of a reply. A page without boxes needn't say that its row is one. */
  setFormDetails(formNo: number, reply: string): void {
    logged('ProcessFormData', 'setFormDetails', () => {
      for (const row of readDetails(reply, formNo)) if ((row.attributes.selected ?? 'Y') === 'Y') this.getWizardXMLFromMap(row)
    })
  }

  /** Writes a row and keeps it, in the place of an earlier one of the same form and id. */
  getWizardXMLFromMap(row: DetailRow): string {
    const xml = writeDetail(row, this.object, 'plain')
    this.#rows.set(place(row), { row, xml })
    return xml
  }

  /** Drops the rows that the text holds. */
  removeDetail(detailXml: string, formNo: number): void {
    logged('ProcessFormData', 'removeDetail', () => {
      for (const row of readDetails(detailXml, formNo)) this.#rows.delete(place(row))
    })
  }

  /** In the order of form and row read as one number: row 2 of form 1 (12) comes before row 1 of form 2 (21), and that before row 11 of form 1 (111). */
  get rows(): string[] {
    const order = ({ row }: { row: DetailRow }): number => Number.parseInt(row.form + normalDomID(row.domID), 10)
    return [...this.#rows.values()].sort((one, other) => order(one) - order(other)).map(({ xml }) => xml)
  }
}

/** The pair of both: run together, row 11 of form 1 and row 1 of form 11 would be the same. */
const place = ({ form, domID }: DetailRow): string => `${form}.${normalDomID(domID)}`
