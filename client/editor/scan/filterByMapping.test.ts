import { afterEach, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import '../../../kit/parts.css'
import { startAfresh } from '../../../standin/server/instructions.ts'
import { beginWork, openEditor, press } from '../../../tools/openEditor.ts'
import { session } from '../../core/session.ts'

let leave: AbortController

beforeEach(async () => {
  session.loginMode = 'MZ'
  leave = new AbortController()
  await beginWork()
})
afterEach(async () => {
  leave.abort()
  await startAfresh()
})

test('where a scan leaves several rows, they stand alone until the next one; a row with an error comes back', async () => {
  const editor = await openEditor({ left: leave.signal, name: 'stocktaking', preset: { shelf: 'A-01', counted_on: '05-Jan-2027' } })
  editor.details.getFormDetails(2)!.scanMetadata = '<SCAN><MAPPING_SCAN label="Unit">unit</MAPPING_SCAN></SCAN>'
  await press(editor, 'next')
  if (editor.place.kind !== 'rows') throw new Error(`The editor shows "${editor.place.kind}".`)
  const { element, above, bringOut } = editor.place
  document.body.append(above!, element)
  const unitOf = (domID = '') => editor.rows.get(2, domID)?.fields.get('unit')?.value
  const units = () => [...new Set([...element.querySelectorAll<HTMLElement>('[data-row]')].map(({ dataset }) => unitOf(dataset.row)))]
  const all = units()

  await userEvent.type(page.getByLabelText('Unit', { exact: true }), 'JAR{Enter}')
  await expect.poll(units).toEqual(['jar'])
  expect(editor.rows.of(2)).toEqual([])
  const other = editor.rows.choiceOf(2).find(({ fields }) => fields.get('unit')?.value === 'kg')!
  expect(bringOut(`Detail2.${other.domID}.quantity`)!.checkVisibility()).toBe(true)
  expect(units()).toHaveLength(2)

  await page.getByRole('button', { name: 'Scan again' }).click()
  expect(units()).toEqual(all)
})
