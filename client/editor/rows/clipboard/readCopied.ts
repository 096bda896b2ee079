import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { plainNumber, pointPartsThousands } from '../../../../kit/texts/plainNumber.ts'
import { readCopiedText } from '../../../../kit/texts/sheetText.ts'
import { readTabbed } from '../../../../kit/texts/tabbedLines.ts'
import { writeXml } from '../../../../kit/texts/xml.ts'
import { normalDomID } from '../../../../wire/records/detailXml.ts'
import { kindOf } from '../../../fields/kinds.ts'
import { checkField } from '../../../fields/values/checkField.ts'
import { isNumber, readNumber } from '../../../fields/values/numberText.ts'
import type { FieldId } from '../../../objects/record/fieldKey.ts'
import type { Editor } from '../../Editor.ts'
import { text } from '../../texts.ts'
import { type CopiedColumn, copiedColumns } from './copiedColumns.ts'

/** What a user has made of copied rows in a spreadsheet. */
type Copied =
  /** `faults`: what doesn't fit the form, in words for him. */
  | { kind: 'faulty'; faults: string[] }
  /** The rows that he has changed or added; empty when there are none. */
  | { kind: 'rows'; xml: string }

/** One cell: the value to be entered, what is wrong with it, or nothing where nothing has changed, or can. */
function readCell(editor: Editor, { field }: CopiedColumn, domID: string, cell: string): { value: string; fault: string } | undefined {
  const { formNo, model, rows } = editor
  const isNew = !rows.get(formNo, domID)
  const id: FieldId = `Detail${formNo}.${domID || 0}.${field.name}`
  const { protect, visible, value: before } = model.get(id)
  if (field.fixed || (!isNew && (protect || !visible))) return undefined
  const own = { ...field, id }
  const copied = readCopiedText(cell).trim()
  // Where spreadsheets part thousands by a point, they begin no decimals by it: there "1.000" is no 1.
  const typed = isNumber(field) ? plainNumber(copied, undefined, pointPartsThousands) : copied
  const value = kindOf(own).tidy?.(typed, own) ?? typed
  // Spreadsheets write numbers in their own way.
  const isSame = value === before.trim() || (isNumber(field) && readNumber(value) === readNumber(before))
  return isSame ? undefined : { value, fault: checkField(own, value, isNew ? '' : model.cameWith(id)) }
}

/** Reads what was pasted into the form on screen. Nothing is changed by that. */
export function readCopied(editor: Editor, pasted: string): Copied {
  const { details, formNo, place, rows, subFormRows } = editor
  const [[first, ...captions] = [], ...lines] = readTabbed(pasted)
  if (first?.trim() !== text.rowId) return { kind: 'faulty', faults: [text.noCaptions] }
  const known = copiedColumns(editor, formNo)
  const columns = captions.map((caption) => known.find((one) => one.caption === caption.trim()))
  const faults = captions.filter((caption, index) => caption.trim() && !columns[index]).map((caption) => fillIn(text.noSuchColumn, caption))
  const single = !details.hasSeveralRows(formNo) && place.kind === 'form' ? place.domID : undefined
  if (single !== undefined && lines.length > 1) faults.push(text.oneRowOnly)

  // Others may have been deleted since, or belong to another line: nobody would see what is changed there.
  const ids = new Set(rows.of(formNo, subFormRows.parentIn(formNo, place)).map(({ domID }) => normalDomID(domID)))

  const written = lines.map(([given = '', ...cells], line) => {
    const domID = given.trim() || (single ?? '')
    if (domID && !ids.has(normalDomID(domID))) faults.push(fillIn(text.noSuchRow, domID))
    const values: Record<string, string> = {}
    for (const [index, typed] of cells.entries()) {
      const column = columns[index]
      if (!column && !captions[index]?.trim() && typed.trim()) faults.push(fillIn(text.noSuchColumn, typed))
      const read = column && readCell(editor, column, domID, typed)
      if (read?.fault) faults.push(`${fillIn(text.lineNumber, line + 1)}, ${column!.caption}: ${read.fault}`)
      if (read) values[column!.field.name] = read.value
    }
    return Object.keys(values).length ? writeXml(`Detail${formNo}`, values, domID ? { domID } : {}) : ''
  })
  return faults.length ? { kind: 'faulty', faults: [...new Set(faults)] } : { kind: 'rows', xml: written.join('') }
}
