/*
 * Checks that the values of a stored row replace those of the form's row and are escaped as XML.
 */
import { expect, test } from 'vitest'
import { readXml } from '../../../kit/texts/xml.ts'
import { applyWebSqlDataToFileData } from './applyWebSqlDataToFileData.ts'

test('A row of the SQL store fills the row of a form, and leaves nothing of the one before', () => {
  const detail = readXml('<Detail2><attribute status="N" pkNames=""/><item>1</item><note>old</note><qty/></Detail2>')!
  const attributes = new Map([['seen', { status: 'O' }]])
  // The text 'null' empties `note`; `pkNames` stays, as the list `seen` doesn't name it.
  applyWebSqlDataToFileData(new Map(Object.entries({ attribute: 'seen', item: '2 < 3', note: 'null' })), attributes, detail)
  expect(detail.outerHTML).toBe('<Detail2><attribute status="O" pkNames=""/><item>2 &lt; 3</item><note/><qty/></Detail2>')
})
