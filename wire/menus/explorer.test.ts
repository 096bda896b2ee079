/*
 * Reads one entry with blank-padded codes and compares what menuDatajson makes of it with text
 * spelled out by hand.
 */
import { expect, test } from 'vitest'
import { writeXml } from '../../kit/texts/xml.ts'
import { explorer, menuDatajson } from './explorer.ts'

test('an entry is told to others in the order that they read, without the blanks that fill up its codes', () => {
  const [entry] = explorer.read(
    writeXml('entry', { title: 'Orders', objName: 'SORDER    ', id: 'R.1.2.0.0.0', objType: 'T  ', lineNo: '3' }),
  )
  // The order counts: the elements are joined as listed here and compared as one string.
  const values = { BUTTON_NAME: 'Orders', OBJ_NAME: 'SORDER', MENU: 'R.1.2.0.0.0', OBJ_TYPE: 'T', LINE_NO: '3' }
  const inside = Object.entries(values).map(([name, value]) => `<${name}><![CDATA[${value}]]></${name}>`)
  expect(JSON.parse(menuDatajson(entry!))).toEqual({ XMLData: { actions: [`<ROOT>${inside.join('')}</ROOT>`] } })
})
