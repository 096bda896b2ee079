import { expect, test } from 'vitest'
import { readXml, textOf } from '../../kit/texts/xml.ts'
import { readMultipleOption, toMetadataXml } from './PophelpDescriptor.ts'
import { popHelp } from './popHelp.ts'

test('the lookup metadata carries the field that asks, and its texts stay whole', () => {
  const popup = `<POPUP FIELD_NAME="ITEM_CODE" MOD_NAME="w_sorder" MSG_TITLE="Items &amp; kits" MULTI_OPT="2"
    SQL_STR="select a from b where c &lt; 5" LAYOUT="a]]&gt;b"/>`
  const [descriptor] = popHelp.read(popup)
  const written = toMetadataXml(descriptor!, 'item_code__from')
  expect(written).toMatch(/^<\?xml version='1.0' encoding='utf-8'\?><DOCUMENTROOT><METADATA><FIELD_NAME>item_code__from<\/FIELD_NAME>/)
  expect(written).toContain('<SQL_STR><![CDATA[[select a from b where c < 5]]></SQL_STR><DW_OBJECT></DW_OBJECT>')
  const root = readXml(written)!
  expect([textOf(root, 'MSG_TITLE'), textOf(root, 'LAYOUT')]).toEqual(['Items & kits', 'a]]>b'])
  expect([readMultipleOption(written), readMultipleOption('<METADATA/>')]).toEqual([2, 0])
})
