import { readList } from '../../../kit/texts/lists.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import { titleWords, wordsFor } from '../../fields/wordsFor.ts'
import type { Editor } from '../Editor.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { formColumns } from './formColumns.ts'
import { formView } from './formView.ts'

/** The fields that a row shows beside its title. */
export interface RowColumns {
  /** The sum of the row, at its right edge. */
  amount?: Descriptor
  others: readonly Descriptor[]
  /** What the group says in which a row stands. */
  grouped: readonly string[]
}

/** What the title of a row doesn't say. A template with markup of its own says all that there is to be said. */
export function chooseColumns({ details, layouts, subFormRows }: Editor, formNo: number): RowColumns {
  const template = details.getFormDetails(formNo)?.dispMetadata ?? ''
  const layout = layouts?.layouts.get(String(formNo))
  const { group, xCol } = formView(details, formNo)
  const grouped = [group, xCol].filter(Boolean)
  if (!layout || template.includes('<html>')) return { others: [], grouped }
  const keys = [subFormRows.parentKeyCol(formNo), ...readList(layouts?.keyFields.get(String(formNo)), '~')]
  const known = [...keys, ...grouped]
  const isShown = (name: string): boolean => !template.includes(`{${name}}`) && !known.includes(name)
  const fields = describeFields(layout, details, formNo, '').filter(({ name, label, hidden }) => label && !hidden && isShown(name))
  // Figures stand in the order in which they are reckoned.
  const amount = fields.findLast(isNumber)
  const others = fields.filter((field) => field !== amount)
  // Codes come last, and are the first to be cut off.
  return { amount, grouped, others: [...others.filter(({ lookup }) => !lookup), ...others.filter(({ lookup }) => lookup)] }
}

/** All that a row says, drawn or not, and that its group says of it. */
export function rowWords(editor: Editor, formNo: number, domID: string, { amount, others, grouped }: RowColumns): string {
  const row = editor.model.buildRowMap(formNo, domID)
  const title = deselecteDispMetadata(editor, formNo, row).textContent
  const say = (field: string): string => titleWords(formColumns(editor, formNo).get(field), row[field] ?? '')
  return [title, rowNotes(editor, formNo, domID, amount ? [...others, amount] : others), ...grouped.map(say)].join(' ')
}

/** What a row says beside its title: "Unit kg · In stock 48". Lines end only behind a dot. Whole sentences speak for themselves. */
export const rowNotes = (editor: Editor, formNo: number, domID: string, fields: readonly Descriptor[]): string =>
  fields
    .flatMap((field) => {
      const value = shownValue(editor, formNo, domID, field)
      return value ? (field.editStyle === 'lines' ? value : `${field.label}\u00a0${value}`) : []
    })
    .join('\u00a0· ')

export function shownValue({ model }: Editor, formNo: number, domID: string, field: Descriptor): string {
  const { value, visible } = model.get(`Detail${formNo}.${domID}.${field.name}`)
  return visible ? wordsFor(field, value) : ''
}
