import { attributeNode } from '../../../wire/records/detailXml.ts'
import { faultOfNumber, tidyNumber } from '../../fields/values/numberText.ts'
import { NumberStepperInput } from '../../fields/widgets/NumberStepperInput.ts'
import type { Field } from '../../objects/record/FormDataModel.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { enterValue } from '../order/enterValue.ts'
import { text } from '../texts.ts'

const wholeNumber = (value = ''): number => Number.parseInt(value.replaceAll(',', ''), 10) || 0

/** Where an action of the form takes an argument, its rows are counted in that field: quantities are entered without opening one row after another. */
export function countedField({ details, mode }: Editor, formNo: number): string | undefined {
  const action = details.getActionInfoBeans(formNo).find(({ actionArg }) => actionArg.trim().toLowerCase() === 'a')
  return mode === 'V' ? undefined : action?.argVal || undefined
}

function countOf({ fields }: RecordRow, field: string): number {
  const [entered, first] = [fields.get(field), fields.get('qty_1')]
  return wholeNumber(entered?.value || first?.value)
}

/** Whether something of a row is wanted already. */
export const isCounted = (row: RecordRow, field: string): boolean =>
  row.fields.get(attributeNode)?.attributes.selected?.toUpperCase() === 'Y' || countOf(row, field) !== 0

/** Counts what is wanted of a row; one that nobody has chosen yet is added first, which `begin` is told. */
export function getInlineAddOptionHolder(
  editor: Editor,
  formNo: number,
  domID: string,
  field: string,
  begin: () => void,
  until: AbortSignal,
): HTMLElement {
  const { model, rows } = editor
  const row = rows.get(formNo, domID)!
  const argument: FieldId = `Detail${formNo}.${domID}.${field}`
  const length = Number(editor.layouts?.columnsOf(formNo).find(({ name }) => name === field)?.length) || 0
  const onInlineQuantityChange = (value: string): void => {
    const error = faultOfNumber(value, { type: 'number', format: '', precision: 0, length })
    if (error) {
      model.type(argument, value)
      model.take([[argument, { error }]])
    } else enterValue(editor, argument, tidyNumber(value, 0))
  }
  const step = wholeNumber(row.fields.get('item_integral_qty')?.value) || 1
  const stepper = new NumberStepperInput(countOf(row, field), text.quantity, argument, onInlineQuantityChange, step)
  const { element } = stepper
  const follow = ({ value, error }: Field): void => {
    // The server may allow another quantity; what is being typed is told when its user is done, and what is wrong stays for him to mend.
    if (!element.querySelector('input:focus') && !error) stepper.value = wholeNumber(value)
    stepper.error = error
  }
  model.watch(argument, follow, until)
  if (isCounted(row, field)) return element
  const add = Object.assign(document.createElement('button'), { className: 'button', textContent: `+${text.Add}` })
  add.onclick = () => {
    begin()
    add.replaceWith(element)
  }
  return add
}
