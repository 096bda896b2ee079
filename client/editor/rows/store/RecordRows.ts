import { debug } from '../../../../kit/log.ts'
import { writeXml } from '../../../../kit/texts/xml.ts'
import { type DetailRow, isChosen } from '../../../../wire/records/detailXml.ts'
import { splitForms } from '../../../../wire/records/formRows.ts'
import { taxForm } from '../../../../wire/records/taxes.ts'
import type { RecordRow, RowStore, Snapshot } from '../../../objects/record/RowStore.ts'
import type { Editor } from '../../Editor.ts'

/** Forms as they were, and which sub-forms took no entries for which row. */
export interface RowsBefore {
  readonly forms: Snapshot
  readonly closedForms: ReadonlySet<string>
}

/** The rows of an open record: what the server sent, and what has been typed since. Whoever needs rows asks here. */
export class RecordRows {
  constructor(
    private readonly editor: Pick<Editor, 'details' | 'entry' | 'ways' | 'subFormRows'> & { now(): Pick<Editor, 'mode' | 'isOffline'> },
    private readonly forms: RowStore,
  ) {}

  /** Of a sub-form only those that belong to `parent`, where one is named. Rows that are to be deleted, or only offered, are none. */
  of = (formNo: number, parent?: string): RecordRow[] => this.choiceOf(formNo, parent).filter(isChosen)

  /** The same with all that the user may still choose, or has given up. */
  choiceOf(formNo: number, parent?: string): RecordRow[] {
    const { subFormRows } = this.editor
    subFormRows.follow(formNo)
    const rows = this.forms.all(formNo)
    const column = subFormRows.parentKeyCol(formNo)
    return column && parent !== undefined ? rows.filter(({ fields }) => (fields.get(column)?.value ?? '') === parent) : rows
  }

  get = (formNo: number, domID: string): RecordRow | undefined => this.forms.get(formNo, domID)

  /** Puts a row in the place of the one with its id, or behind the others: then its user has added it. */
  store = (row: DetailRow): void => this.forms.put(row)

  /** Puts the taxes of a row into a form of their own, as long as their user is busy with them. */
  showTaxes = (rows: readonly string[]): void => this.forms.take(taxForm, rows)

  /** Puts rows behind the others from which the user may choose. */
  offer = (rows: readonly RecordRow[]): void => this.forms.offer(rows)

  /** Takes a row into the record, or out of it; it stays among those that can be chosen. */
  choose = (row: RecordRow, isWanted: boolean): void => this.forms.choose(row, isWanted)

  /** Marks a row for deletion; one that the server has never seen goes. */
  remove = (formNo: number, domID: string): void => this.forms.remove(formNo, domID, this.editor.entry.object.name)

  /** A number that is another one after every change in the form. */
  version = (formNo: number): number => this.forms.version(formNo)

  /** The id for another row of a form: one more than the highest, also of rows that are to be deleted. */
  getLastDomId(formNo: number): string {
    const numbers = this.forms.all(formNo).map(({ domID }) => Number.parseInt(domID, 10) || 0)
    return String(numbers.reduce((highest, one) => Math.max(highest, one), 0) + 1)
  }

  snapshot(forms: readonly number[]): RowsBefore {
    const { subFormRows } = this.editor
    for (const formNo of forms) subFormRows.follow(formNo)
    return { forms: this.forms.snapshot(forms), closedForms: new Set(subFormRows.protectedKeys) }
  }

  /** Puts the forms back as they were. A reply that was asked for before that no longer finds its row. */
  restore({ forms, closedForms }: RowsBefore): void {
    this.forms.restore(forms)
    this.editor.subFormRows.protectedKeys = new Set(closedForms)
  }

  /** The same for one row alone: the others may have changed since. */
  restoreRow = ({ forms }: RowsBefore, formNo: number, domID: string): void => this.forms.restoreRow(forms, formNo, domID)

  /** Whether a form, or one of its rows, says what it said then. */
  isAsBefore = ({ forms }: RowsBefore, formNo: number, domID?: string): boolean => this.forms.isAsBefore(forms, formNo, domID)

  /** Takes what the server says of the whole record. */
  saveAllFormDataMap(reply: string): void {
    for (const [formNo, rows] of this.#split(reply)) this.forms.take(formNo, rows)
  }

  /** Takes the forms that a reply names, and the page that it is about, which may be empty. The others stay as they are. */
  getFormData(reply: string, page?: number): void {
    for (const [formNo, rows] of this.#split(reply, this.get)) {
      // A server that has begun anew would propose once more what its user has taken out.
      const isEmptied = !this.forms.all(formNo).length && !this.forms.isBlank(formNo)
      if ((rows.length || formNo === page) && !isEmptied) this.forms.takeBack(formNo, rows)
    }
  }

  /**
   * What the server proposes for a form, and for those that belong to it, before it is shown. Where there are rows already, or their user
   * has taken them out, they are his; but for another customer the server may have others, in the place of those that nobody has touched.
   * The phone only has those of before.
   */
  takeDefaultRows(formNo: number, reply: string): void {
    const forms = [formNo, ...this.editor.subFormRows.formsOf(formNo)]
    const proposed = splitForms(reply, forms, 'new')
    const { length } = proposed.get(formNo)!
    const isOther = !this.editor.now().isOffline && length > 0 && forms.every(this.forms.isOpen)
    // What comes with lines that aren't taken would belong to his own, for they have the same numbers.
    if (!isOther && length && this.editor.details.hasSeveralRows(formNo) && !this.forms.isBlank(formNo)) return
    for (const [form, rows] of proposed) if (isOther || this.forms.isBlank(form)) this.forms.propose(form, rows)
  }

  #split(reply: string, find?: Parameters<typeof splitForms>[3]): Map<number, string[]> {
    const { details, now } = this.editor
    return splitForms(
      reply,
      details.forms.map(({ no }) => Number(no)),
      now().mode === 'A' ? 'new' : 'known',
      find,
    )
  }

  /** All forms as they are sent, from the first to the last. Rows that are to be deleted are among them. */
  allDetails = (): string => this.#everyForm((xml) => xml)

  /** All forms for the summary. */
  generateAllFormXML(): string {
    const xml = writeXml('DocumentRoot', this.#everyForm(this.editor.ways.summaryRows))
    debug(() => `ZynParentEditor.generateAllFormXML() : ${xml}`)
    return xml
  }

  #everyForm(write: (xml: string, formNo: number) => string): string {
    const { details, entry, subFormRows } = this.editor
    const forms = details.forms.map(({ no }) => Number(no))
    for (const formNo of forms) subFormRows.follow(formNo)
    return forms
      .map((formNo) => {
        const xml = this.forms.write(formNo, entry.object.name)
        return xml && write(xml, formNo)
      })
      .join('')
  }
}
