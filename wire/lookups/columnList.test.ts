import { expect, test } from 'vitest'
import { readColumnList } from './columnList.ts'

test('the values of a column, by the words in which they are offered', () => {
  const row = (code: string, name: string): string => `<DETAIL><SITE>${code}</SITE><DESCR>${name}</DESCR></DETAIL>`
  const rows = `<HEADER0>${row('S03', 'Oslo')}${row('S04', '')}${row('S05', 'Århus &amp; Vejle')}</HEADER0>`
  const reply = `<DOCUMENTROOT><METADATA><DEFAULT_COL>1</DEFAULT_COL></METADATA><GROUP0>${rows}</GROUP0></DOCUMENTROOT>`
  expect([...readColumnList(reply)]).toEqual([
    ['S03 - Oslo', 'Oslo - S03'],
    ['S05 - Århus & Vejle', 'Århus & Vejle - S05'],
  ])
  expect(readColumnList('<html>Error</html>').size).toBe(0)
})
