import { attributeNode } from '../../../wire/records/detailXml.ts'
import { NumberStepperInput } from '../../fields/widgets/NumberStepperInput.ts'
import type { Field } from '../../objects/record/FormDataModel.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { fieldChanged } from '../order/fieldChanged.ts'
import { text } from '../texts.ts'

const wholeNumber = (value = ''): number => Number.parseInt(value.replaceAll(',', ''), 10) || 0

/** Where an action of the form takes an argument, a row has a cell for it: quantities are entered without opening one row after another. */
export function addActionArgumentIncrementer(editor: Editor, formNo: number, domID: string, until: AbortSignal): HTMLElement | undefined {
  const action = editor.details.getActionInfoBeans(formNo).find(({ actionArg }) => actionArg.trim().toLowerCase() === 'a')
  return action?.argVal && editor.mode !== 'V'
    ? getInlineAddOptionHolder(editor, `Detail${formNo}.${domID}.${action.argVal}`, until)
    : undefined
}

/** Counts what is wanted of a row; one that nobody has chosen yet is added first. */
export function getInlineAddOptionHolder(editor: Editor, argument: FieldId, until: AbortSignal): HTMLElement {
  const { model } = editor
  const { form, domID, field } = readFieldKey(argument)
  const { item_integral_qty, qty_1, [field]: entered } = model.buildRowMap(form, domID)
  const quantity = wholeNumber(entered || qty_1)
  const onInlineQuantityChange = (value: string): void => {
    const before = model.get(argument).value
    model.type(argument, value)
    fieldChanged(editor, argument, before)
  }
  const stepper = new NumberStepperInput(quantity, text.quantity, onInlineQuantityChange, wholeNumber(item_integral_qty) || 1)
  const { element } = stepper
  // The server may allow another quantity; what is being typed is told when its user is done.
  const follow = ({ value }: Field): void => {
    if (!element.querySelector('input:focus')) stepper.value = wholeNumber(value)
  }
  model.watch(argument, follow, until)
  const isChosen = model.getRow(form, domID)?.fields.get(attributeNode)?.attributes.selected?.toUpperCase() === 'Y'
  if (isChosen || quantity) return element
  const add = Object.assign(document.createElement('button'), { className: 'button', textContent: '+Add' })
  add.onclick = () => add.replaceWith(element)
  return add
}
