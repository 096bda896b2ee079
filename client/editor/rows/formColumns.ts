import { type Columns, columnsOf } from '../../fields/describeFields.ts'
import { inWords } from '../../fields/wordsFor.ts'
import type { Editor } from '../Editor.ts'

type Described = Pick<Editor, 'details' | 'layouts'>

const none: Columns = new Map()

/** The fields in the rows of a form, by their names; none while its layout isn't here. */
export function formColumns({ layouts, details }: Described, formNo: number): Columns {
  const layout = layouts?.layouts.get(String(formNo))
  return layout ? columnsOf(layout, details, formNo) : none
}

/** A row as the title of its form says it. */
export const saidInTitle = <Row extends Readonly<Record<string, string>>>(editor: Described, formNo: number, row: Row): Row =>
  inWords(row, editor.details.getFormDetails(formNo)?.dispMetadata ?? '', formColumns(editor, formNo))

/** The same for the whole record, as its list would say it. */
export const recordInWords =
  (editor: Described) =>
  (data: Readonly<Record<string, string>>): Readonly<Record<string, string>> =>
    saidInTitle(editor, Number(editor.details.object.feedForm || '1'), data)
