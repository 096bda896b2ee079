import { attributeNode } from '../../../wire/records/detailXml.ts'
import { NumberStepperInput } from '../../fields/widgets/NumberStepperInput.ts'
import type { Field } from '../../objects/record/FormDataModel.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor, EntryRow } from '../Editor.ts'
import { enterValue } from '../order/enterValue.ts'
import { text } from '../texts.ts'

const wholeNumber = (value = ''): number => Number.parseInt(value.replaceAll(',', ''), 10) || 0

/** A row of a list that is being drawn. */
export interface ListedRow {
  formNo: number
  domID: string
  /** The rows of the list that stand open for entry. */
  entryRows: EntryRow[]
}

/** Where an action of the form takes an argument, a row has a cell for it: quantities are entered without opening one row after another. */
export function addActionArgumentIncrementer(editor: Editor, row: ListedRow, until: AbortSignal): HTMLElement | undefined {
  const action = editor.details.getActionInfoBeans(row.formNo).find(({ actionArg }) => actionArg.trim().toLowerCase() === 'a')
  return action?.argVal && editor.mode !== 'V' ? getInlineAddOptionHolder(editor, row, action.argVal, until) : undefined
}

/** Counts what is wanted of a row; one that nobody has chosen yet is added first. */
export function getInlineAddOptionHolder(editor: Editor, row: ListedRow, field: string, until: AbortSignal): HTMLElement {
  const { model } = editor
  const { formNo, domID, entryRows } = row
  const argument: FieldId = `Detail${formNo}.${domID}.${field}`
  const { item_integral_qty, qty_1, [field]: entered } = model.buildRowMap(formNo, domID)
  const quantity = wholeNumber(entered || qty_1)
  const onInlineQuantityChange = (value: string): void => enterValue(editor, argument, value)
  const stepper = new NumberStepperInput(quantity, text.quantity, argument, onInlineQuantityChange, wholeNumber(item_integral_qty) || 1)
  const { element } = stepper
  const follow = ({ value, error }: Field): void => {
    // The server may allow another quantity; what is being typed is told when its user is done.
    if (!element.querySelector('input:focus')) stepper.value = wholeNumber(value)
    stepper.error = error
  }
  model.watch(argument, follow, until)
  const isChosen = model.getRow(formNo, domID)?.fields.get(attributeNode)?.attributes.selected?.toUpperCase() === 'Y'
  if (isChosen || quantity) {
    entryRows.push({ domID, fields: [field] })
    return element
  }
  const add = Object.assign(document.createElement('button'), { className: 'button', textContent: '+Add' })
  add.onclick = () => {
    entryRows.push({ domID, fields: [field] })
    add.replaceWith(element)
  }
  return add
}
