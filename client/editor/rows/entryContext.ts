import type { FieldContext } from '../../fields/FieldContext.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { fieldContext } from '../place/fieldContext.ts'
import { pageFunction } from '../window.ts'
import { confirmAtOnce } from './choice/confirmAtOnce.ts'

/** Of a quantity whose value the page works out itself: its function reads and writes the inputs beside it, so all of them must be there. */
export const isCalculated = ({ editStyle }: { editStyle: string }): boolean => editStyle.toLowerCase() === 'calc'

/** What the fields of a row know that are filled in among others: where rows are confirmed one by one, a change is, too. */
export function entryContext(editor: Editor, formNo: number, domID: string, until: AbortSignal): FieldContext {
  const context = fieldContext(editor, formNo, domID, until)
  const columns = editor.layouts?.columnsOf(formNo) ?? []
  const idOf = (name: string): FieldId => `Detail${formNo}.${domID}.${name}`
  const calculated = columns.filter(isCalculated).map(({ name }) => idOf(name))
  /** False: that is no matter of the page. */
  const calculate = (id: FieldId): boolean => {
    const evalQuantity = calculated.includes(id) && editor.model.get(id).value ? pageFunction('evalQuantity') : undefined
    // It finds price and amount by the name of the quantity, also where another field has changed, such as the price.
    if (typeof evalQuantity === 'function') evalQuantity(id.includes('quantity') ? id : idOf('quantity'))
    return typeof evalQuantity === 'function'
  }
  const beside = ['landing_rate', 'value'].map(idOf)
  const read = (): string[] => beside.map((id) => editor.model.get(id).value)
  let [price, amount] = read()
  /** The price may come later than the quantity. Where the server says the amount, too, that stays. */
  const follow = (): void => {
    const before = { price, amount }
    ;[price, amount] = read()
    // The input of the price has to have it first.
    if (price !== before.price && amount === before.amount) queueMicrotask(() => until.aborted || calculated.forEach(calculate))
  }
  if (calculated.length) for (const id of beside) editor.model.watch(id, follow, until)
  return {
    ...context,
    changed(id, before, since) {
      const { value } = editor.model.get(id)
      if (!calculate(id)) context.changed(id, before, since)
      if (value !== before) confirmAtOnce(editor, formNo, domID)
    },
  }
}
