import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { letFail } from '../../../standin/server/instructions.ts'
import { isIdle, openEditor, press, workInEachTest } from '../../../tools/openEditor.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'

const work = workInEachTest()
let editor: Editor
const dialog = page.getByRole('alertdialog')
const answer = async (text: string, button: string): Promise<void> => {
  await expect.element(dialog).toHaveTextContent(text)
  await dialog.getByText(button, { exact: true }).click()
}
/**
 * With a `domID` the line changes that row; without one it becomes a new row.
 */
const line = (item: string, quantity: string, domID = ''): string =>
  `<Detail2${domID && ` domID="${domID}"`}><item_code>${item}</item_code><quantity>${quantity}</quantity></Detail2>`
const paste = (...lines: string[]): Promise<void> => press(editor, { event: 'paste', form: 2, xml: `<Root>${lines.join('')}</Root>` })
const lines = (): string[] =>
  editor.rows.of(2).map(({ fields }) => ['line_no', 'item_name', 'quantity'].map((name) => fields.get(name)?.value).join(' '))

// A fresh editor for each test, so that rows pasted by one are not counted by the next.
beforeEach(async () => {
  editor = await openEditor({ left: work.left, keys: 'SO-09998:' })
})

test('pasted rows stand behind those of the record, or change them; what the server refuses does neither', async () => {
  await press(editor, 'next')
  const before = lines()
  const refused = paste(line('11343', '0'))
  await answer('At least 1', 'OK')
  await refused
  // Nor does what it hasn't seen: the name and price of another item would stay.
  await letFail({ what: 'lost answer', action: 'VALIDATE', times: 1 })
  const unseen = paste(line('11190', '3', '1'))
  await answer('The connection to the server failed', 'OK')
  await unseen
  expect([lines(), editor.model.isChanged]).toEqual([before, false])

  // Form 2 is off screen now: the paste itself has to lead to its list.
  await press(editor, 'previous')
  await paste(line('11343', '7'), line('11190', '3', '1'))
  expect([editor.place.kind, editor.model.isChanged]).toEqual(['rows', true])
  // Row 1 is changed where it stands, and the new row gets the next number, 6.
  const all = [expect.stringMatching(/^1 Butter.* 3$/), ...before.slice(1), '6 Arborio rice, 10 kg 7']
  expect(lines()).toEqual(all)

  // Who only looks at one changes nothing in it.
  await letFail({ what: 'text', action: 'ITEM_CHANGE', message: '<Detail2><quantity>1</quantity></Detail2>' })
  await press(editor, { event: 'open', form: 2, row: '6' })
  // Lets the opened form draw first; otherwise the editor could pass for idle before anything was
  // asked.
  await new Promise((drawn) => setTimeout(drawn))
  await isIdle(editor)
  expect(lines()).toEqual(all)
})

test('a server that only says yes to pasted rows is asked what follows from them: no line has the name and amount of another item', async () => {
  await press(editor, 'next')
  // A plain `true` brings no rows, so the pasted values are entered one by one as if typed.
  await letFail({ what: 'text', action: 'VALIDATE', message: 'true' })
  await paste(line('11343', '7'), line('11190', '3', '1'))
  const words = ({ fields }: RecordRow): string => ['item_name', 'quantity', 'amount'].map((name) => fields.get(name)!.value).join(' ')
  // What follows arrives after the paste has ended, hence the polling. At 29.40 apiece, 7 make
  // 205.80.
  await expect.poll(() => words(editor.rows.of(2).at(-1)!)).toBe('Arborio rice, 10 kg 7 205.80')
  expect(words(editor.rows.of(2)[0]!)).toMatch(/^Butter.* 3 10.95$/)
  await isIdle(editor)

  // What stands in the spreadsheet doesn't give way to what is usual for the item, whichever column comes first.
  const usual = '<Detail2><quantity>1</quantity><amount>24.90</amount></Detail2>'
  await letFail([
    { what: 'text', action: 'VALIDATE', message: 'true' },
    { what: 'text', action: 'ITEM_CHANGE', message: usual, times: 2 },
  ])
  await paste('<Detail2><quantity>9</quantity><item_code>11020</item_code></Detail2>')
  // The amount shows that the reply has been taken in; only after that does an unchanged 9 prove
  // anything.
  await expect.poll(() => editor.rows.of(2).at(-1)!.fields.get('amount')?.value).toBe('24.90')
  await isIdle(editor)
  expect(editor.rows.of(2).at(-1)!.fields.get('quantity')!.value).toBe('9')

  // Where the server says no more than the price of an item, its list knows the name.
  await letFail([
    { what: 'text', action: 'VALIDATE', message: 'true' },
    { what: 'text', action: 'ITEM_CHANGE', message: '<Detail2><price>3.65</price></Detail2>', times: 2 },
  ])
  await paste('<Detail2 domID="2"><item_code>11190</item_code></Detail2>')
  await expect.poll(() => words(editor.rows.of(2)[1]!)).toMatch(/^Butter/)

  // So it does where the server has looked at the lines, and has only reckoned.
  await letFail({ what: 'text', action: 'VALIDATE', message: '<Detail2><amount>441.00</amount></Detail2>' })
  // This reply counts as rows, yet leaves the name beside the code as it was, so the code alone is
  // entered again. The amount stays the server's: 15 times 29.40 is 441.00.
  await paste('<Detail2 domID="2"><item_code>11343</item_code><quantity>15</quantity></Detail2>')
  await expect.poll(() => words(editor.rows.of(2)[1]!)).toBe('Arborio rice, 10 kg 15 441.00')
})

test('who pastes in spite of a warning is not asked again when the page writes the rows anew', async () => {
  const told: unknown[] = []
  // Plays the page's `createXML`, with 8 instead of 7 to tell the second paste from the first.
  const again = (form: number): void => {
    told.push(form)
    void paste(line('11343', '8'))
  }
  Object.assign(window, { setForcedSave: (isForced: boolean) => told.push(isForced), createXML: again })
  // Both pastes meet the warning, but only the first may show it: a second popup would go
  // unanswered, and the row with 8 would never appear.
  await letFail({ what: 'warning', action: 'VALIDATE', message: 'Low stock', times: 2 })
  const pasted = paste(line('11343', '7'))
  await answer('Low stock', 'Continue')
  await pasted
  await expect.poll(() => lines().at(-1)).toMatch(/^6 .*8$/)
  await isIdle(editor)
  // Forced, then the page called for form 2, then forced again. `createXML` is not called a second
  // time, which would otherwise go round without end.
  expect(told).toEqual([true, 2, true])
})
