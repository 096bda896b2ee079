/*
 * Checks that rows survive the way into a spreadsheet and back, using the browser's clipboard for
 * copying and a made-up paste event for the return. Each test gets a fresh editor on the same
 * order, with main as the shared place to draw in. The copied text has captions in its first line
 * and a row's id in the first cell of each further line; on pasting, that id decides whether a row
 * is changed or a new one is added.
 */
import { render } from 'lit'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { startAfresh } from '../../../../standin/server/instructions.ts'
import { beginWork, isIdle, openEditor, press } from '../../../../tools/openEditor.ts'
import { session } from '../../../core/session.ts'
import type { Editor } from '../../Editor.ts'
import { drawCopy, listenToPaste } from './drawCopy.ts'

let leave: AbortController
let editor: Editor
const main = document.createElement('main')
const dialog = page.getByRole('alertdialog')

beforeEach(async () => {
  leave = new AbortController()
  await beginWork()
  // The session outlives a single test, so this is set back to "MOBILE" afterwards.
  session.page.callerInterface = 'BROWSER'
  editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  document.body.append(main)
  listenToPaste(editor, main)
})
afterEach(async () => {
  leave.abort()
  render(null, main)
  session.page.callerInterface = 'MOBILE'
  await startAfresh()
})

/** What the button puts on the clipboard, as another program gets it. */
async function copy(): Promise<string> {
  // The text area is there to paste into: it receives the plain text just as another program
  // would.
  render([drawCopy(editor), document.createElement('textarea')], main)
  await page.getByRole('button', { name: 'Copy' }).click()
  const box = main.querySelector('textarea')!
  box.focus()
  await userEvent.keyboard('{Control>}v{/Control}')
  box.blur()
  return box.value
}

async function paste(text: string): Promise<void> {
  const clipboardData = new DataTransfer()
  clipboardData.setData('text/plain', text)
  document.body.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  await isIdle(editor)
}

const quantities = (): (string | undefined)[] => editor.rows.of(2).map(({ fields }) => fields.get('quantity')?.value)

test('rows go into a spreadsheet and back: changed where they stand, and a new one behind them', async () => {
  await press(editor, 'next')
  const before = quantities()
  const copied = await copy()
  await paste(copied)
  expect([quantities(), editor.model.isChanged]).toEqual([before, false])

  const [captions = '', first = '', ...others] = copied.trimEnd().split('\n')
  const place = captions.split('\t').indexOf('Quantity')
  // Replaces one cell of a line. Cell 0 is the row's id, so put(first, 0, '') makes a line for a
  // new row.
  const put = (line: string, at: number, value: string): string => line.split('\t').with(at, value).join('\t')
  const wrong = [captions, put(first, place, 'many'), put(others[0]!, 0, '77')].join('\n')
  await paste(wrong)
  // Both faults are told in one message, and the good cells are not taken either: a paste is done
  // as a whole or not at all.
  await expect.element(dialog).toHaveTextContent(/Nothing was pasted.*Line 1, Quantity: .*There is no row 77\./)
  await dialog.getByRole('button').click()
  expect(editor.model.isChanged).toBe(false)

  // The name follows from the item: it can't be edited, and whatever is written there goes.
  const named = put(put(first, place, '17'), captions.split('\t').indexOf('Item') + 1, 'Other')
  await paste([captions, named, put(first, 0, '')].join('\n'))
  // The first row has 17. The line without an id became a new last row with the first row's old
  // quantity, before[0].
  expect(quantities()).toEqual(['17', ...before.slice(1), before[0]])

  editor.rows.remove(2, '1')
  await paste([captions, first].join('\n'))
  await expect.element(dialog).toHaveTextContent('There is no row 1.')
  await dialog.getByRole('button').click()
})

test('what a colleague has written is no formula in the spreadsheet, a code neither a number nor a day, and both come back as they were', async () => {
  await press(editor, 'next')
  const { domID } = editor.rows.of(2)[0]!
  editor.model.take([[`Detail2.${domID}.remark`, { value: '=HYPERLINK("https://a.example")' }]])
  const copied = await copy()
  expect(copied).toContain(`\t'=HYPERLINK(`)
  // A spreadsheet may give the text back with or without the apostrophe; both must count as the
  // same value.
  for (const back of [copied, copied.replace("'=", '=')]) await paste(back)
  expect(editor.model.isChanged).toBe(false)
  await paste(copied.replace("'=HYPERLINK", "'+HYPERLINK"))
  expect(editor.rows.get(2, domID)?.fields.get('remark')?.value).toBe('+HYPERLINK("https://a.example")')
  // Left bare, a spreadsheet might turn such texts into something else, "007" into 7 or "1.50"
  // into 1.5, so each one gets an apostrophe.
  for (const code of ['007', '10-4471', '4006381333931', '12E5', '1.50', 'true', '2027-01-05', '05-Jan-2027 13:30:00']) {
    editor.model.take([[`Detail2.${domID}.remark`, { value: code }]])
    const withCode = await copy()
    expect(withCode).toContain(`\t'${code}\n`)
    await paste(withCode)
    expect(editor.rows.get(2, domID)?.fields.get('remark')?.value).toBe(code)
  }
})

test('a spreadsheet that writes decimals with a comma takes no price for a day, and gives it back', async () => {
  await press(editor, 'next')
  const { domID } = editor.rows.of(2)[0]!
  editor.model.take([[`Detail2.${domID}.price`, { value: '10.12' }]])
  const language = vi.spyOn(navigator, 'language', 'get').mockReturnValue('ru')
  const copied = await copy()
  // Set back before pasting, so "10,12" has to be understood as 10.12 whatever the browser's
  // language is.
  language.mockRestore()
  expect(copied).toContain('\t10,12\t')
  await paste(copied)
  editor.model.take([[`Detail2.${domID}.price`, { value: '400638133393' }]])
  // Twelve digits in a price field are more than can be trusted to a number cell, so it goes out
  // as text.
  expect(await copy()).toContain(`\t'400638133393\t`)
  expect(editor.model.isChanged).toBe(false)
})

test('a form of one row keeps it; pages that read the clipboard themselves do so', async () => {
  // Without "next" the editor still stands on its first form, which has a single row.
  const copied = await copy()
  const [captions = '', row = ''] = copied.trimEnd().split('\n')
  await paste([captions, row, row].join('\n'))
  await expect.element(dialog).toHaveTextContent('This form has one row only.')
  await dialog.getByRole('button').click()
  // A page with a function of this name handles the clipboard itself, so the editor leaves the
  // paste alone and shows no dialog. It is removed below because window is shared by the tests.
  Object.assign(window, { createXML: () => {} })
  await paste(`a\tb`)
  expect(dialog.query()).toBeNull()
  Reflect.deleteProperty(window, 'createXML')
})
