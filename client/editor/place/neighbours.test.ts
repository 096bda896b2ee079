/*
 * Walks through the five lines of an order with the pager and checks which line is open after each
 * tap. A tap moves on only if the line being left is accepted, first by its own fields and then by
 * the server.
 */
import { render } from 'lit'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { letFail } from '../../../standin/server/instructions.ts'
import { beginWork, isIdle, openEditor, press } from '../../../tools/openEditor.ts'
import { drawPager } from './neighbours.ts'

const leave = new AbortController()
const dialog = page.getByRole('alertdialog')
beforeEach(beginWork)
afterEach(() => leave.abort())

test('from line to line without a way over their list, but not past a mistake', async () => {
  const editor = await openEditor({ left: leave.signal, keys: 'SO-09998:' })
  const pager = document.createElement('div')
  const tap = async (name: string): Promise<unknown[]> => {
    // Drawn before the tap so that its buttons start from the line now open, and again afterwards
    // for the new count.
    render(drawPager(editor), pager)
    pager.querySelector<HTMLElement>(`.${name}`)!.click()
    await isIdle(editor)
    render(drawPager(editor), pager)
    return [editor.model.domID, pager.textContent?.trim()]
  }
  await press(editor, 'next')
  expect(drawPager(editor)).toBeNull()
  await press(editor, { event: 'open', form: 2, row: '1' })
  // The first line has none before it, so the tap changes nothing.
  expect(await tap('prevButtonIcon')).toEqual(['1', '1 / 5'])
  expect(await tap('nextButtonIcon')).toEqual(['2', '2 / 5'])
  editor.model.type('Detail2.2.quantity', '')
  expect(await tap('nextButtonIcon')).toEqual(['2', '2 / 5'])
  editor.model.type('Detail2.2.quantity', '7')
  // The server looks at a line when its user is done with it, wherever he goes then.
  await letFail({ what: 'error', action: 'ADD_DETAIL_DOM', message: 'Sold out' })
  // Not awaited yet: the error dialog has to be answered before the tap can be expected to end.
  const refused = tap('nextButtonIcon')
  await expect.element(dialog).toHaveTextContent('Sold out')
  await dialog.getByRole('button').click()
  expect(await refused).toEqual(['2', '2 / 5'])
  expect(await tap('nextButtonIcon')).toEqual(['3', '3 / 5'])
  // Cancel gives up this line alone.
  await press(editor, 'cancel')
  expect([editor.place.kind, editor.model.get('Detail2.2.quantity').value]).toEqual(['rows', '7'])
})
