import { isOnline } from '../../../bridges/phone/network.ts'
import { onPage } from '../../../kit/window.ts'
import { confirmRows } from '../../../wire/records/confirmRows.ts'
import { attributeNode, type DetailRow, readDetails } from '../../../wire/records/detailXml.ts'
import { taxForm } from '../../../wire/records/taxes.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { FieldEntry } from '../../fields/FieldEntry.ts'
import { kindOf } from '../../fields/kinds.ts'
import { takeTyped } from '../../fields/lookup/takeTyped.ts'
import { holdsSeveral } from '../../objects/lookup/lookupColumns.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import { textsBeside } from '../order/changedCell.ts'
import { fieldChanged } from '../order/fieldChanged.ts'
import type { Press } from '../order/order.ts'
import { checkForm } from '../place/checkForm.ts'
import { fieldContext } from '../place/fieldContext.ts'
import { showFreeFormPage, showTableFormPage } from '../place/showForm.ts'
import { leaveToPhone } from '../requests/leaveToPhone.ts'
import { needLayout } from '../requests/loadLayouts.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { enterRows } from '../rows/store/enterRows.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { holdTaxes } from '../taxes/taxesOfRow.ts'
import { endInPlace } from './endInPlace.ts'

/** Their user has confirmed a warning, and the page writes the rows anew: he isn't asked a second time. */
const forced = new WeakSet<Editor>()

/** Puts rows that were pasted among those of their form, once the server has nothing against them. */
export async function pasteRows(editor: Editor, { form = editor.formNo, xml = '' }: Press): Promise<void> {
  const { details, entry, editorId, left, mode, place, rows, subFormRows } = editor
  if (mode === 'V' || !endInPlace(editor) || !checkForm(editor) || !(await needLayout(editor, form))) return
  const object = entry.object.name
  const parent = subFormRows.parentIn(form, place)
  const pasted = readDetails(xml, form, Number(rows.getLastDomId(form)) - 1)
  const isConfirmed = forced.delete(editor)
  const request = { object, form, editorId, action: 'VALIDATE', details: writeEntered(editor, form, pasted, parent) } as const
  const isAlone = leaveToPhone(editor)
  // Unseen by the server another item would stand there with the name and price of the one before.
  if (!isAlone && !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  const answer = isAlone ? undefined : await ask(confirmRows, request, { signal: left })
  if (left.aborted || answer?.kind === 'signed out' || answer?.kind === 'not sent') return
  if (answer?.kind === 'failed') return ZynAlert.showAlert(answer.message)
  const isRefused = answer?.kind === 'refused'
  const isForced = isRefused && ((answer.warning && isConfirmed) || (await settleRefusal(editor, answer, pasted[0])))
  if (left.aborted || (isRefused && !isForced)) return

  onPage<(isForced: boolean) => void>('setForcedSave')?.(isForced)
  const createXML = isForced && !isConfirmed ? onPage<(...given: (string | number)[]) => void>('createXML') : undefined
  if (createXML) {
    forced.add(editor)
    // What the page pastes then is a press of its own.
    setTimeout(() => createXML(form, object, '', editorId))
    return
  }
  const before = new Map(pasted.map(({ domID }) => [domID, editor.model.buildRowMap(form, domID)]))
  enterRows(editor, pasted, parent)
  if (form === taxForm) holdTaxes(editor)
  const reply = answer?.kind === 'reply' ? answer.reply : isRefused ? confirmRows.read(answer.text) : undefined
  const asked = pasted.map(({ domID }) => domID)
  const textsIn = ({ domID }: DetailRow): string => textsBeside(editor, { form, domID, field: '', value: '' })
  const texts = pasted.map(textsIn)
  const isReckoned = reply?.kind === 'rows'
  if (isReckoned) takeRows(editor, form, asked, reply.xml, editor.model.leaving())
  for (const [index, row] of pasted.entries())
    if (!isReckoned || texts[index] === textsIn(row)) enterAgain(editor, row, before.get(row.domID)!, isReckoned)
  if (place.kind === 'rows' && place.formNo === form) return
  if (details.hasSeveralRows(form)) showTableFormPage(editor, form, parent)
  else showFreeFormPage(editor, form)
}

/**
 * Nobody has said what follows from the values of a row, or, where the server has `isReckoned` with them, what belongs to its codes: each is entered
 * as if its user had typed it, and brings that along. None of them gives way to what follows from another.
 */
function enterAgain(editor: Editor, { form, domID, fields }: DetailRow, before: RowMap, isReckoned: boolean): void {
  const { details, layouts, left, model } = editor
  const layout = layouts?.layouts.get(String(form))
  const described = layout ? describeFields(layout, details, form, domID) : []
  const context = fieldContext(editor, form, domID, left)
  const values = [...fields].flatMap(([name, { xml }]) => {
    const id = `Detail${form}.${domID}.${name}` as const
    return name === attributeNode || xml !== undefined ? [] : [{ id, value: model.get(id).value, old: before[name] ?? '' }]
  })
  for (const { id, value, old } of values) {
    const field = described.find((one) => one.id === id)
    if (field?.lookup && !holdsSeveral(field, field.lookup) && value !== old) {
      // The name that belongs to a code may be known to its list alone.
      const entry = new FieldEntry(field, context, kindOf(field))
      model.type(id, old)
      entry.type(value)
      takeTyped(entry)
    } else if (!isReckoned) {
      model.type(id, value)
      fieldChanged(editor, id)
    }
  }
  for (const { id, value } of values) model.type(id, value)
}

/** The rows as they would stand in the record, with the keys that they get there, and all else that is known of them. */
function writeEntered(editor: Editor, form: number, pasted: readonly DetailRow[], parent?: string): string {
  const { entry, model, rows } = editor
  const before = rows.snapshot([form])
  enterRows(editor, pasted, parent)
  const written = pasted.map(({ domID }) => model.getWizardDetailXml(entry.object.name, form, domID)).join('')
  rows.restore(before)
  return written
}
