import { expect, test } from 'vitest'
import { writeXml } from '../../kit/texts/xml.ts'
import { readLinkInfo } from './LinkActionInfoBean.ts'
import { readObjectDetails } from './objectDetails.ts'

const children = Array.from({ length: 17 }, (_, index) => writeXml(`v${index + 1}`, `c${index + 1}  `)).join('')

test('actions, links and forms are read by their attributes and places', () => {
  const { forms, actions, links, buttons } = readObjectDetails(`<ObjDetails><object><rights>*</rights></object>
    <forms><form no="1"><tranidcols>tran_id:line_no</tranidcols><title>Order &amp; lines</title></form></forms>
    <actions><action formNo="99" obj_context="2" title="Confirm"><service cmpType="EJB"><![CDATA[<b>conf</b>]]></service></action></actions>
    <links>${writeXml('link', children, { formNo: '2 ', fieldName: 'item_code ' })}</links>
    <buttons><button formNo="1" name="next" title="Weiter"/><button formNo="1" name="Dance"/></buttons></ObjDetails>`)
  expect(forms).toMatchObject([{ no: '1', TranIdCols: 'tran_id:line_no', title: 'Order & lines', scrFlag: '' }])
  expect(actions).toMatchObject([{ title: 'Confirm', objContext: '1', cmpType: 'EJB', serviceCode: '<b>conf</b>', enabled: '' }])
  expect(links).toEqual([
    {
      targetObject: 'c1',
      linkForm: 'c2',
      title: 'c3',
      linkUri: 'c4',
      linkType: 'c5',
      linkArg: 'c6',
      updateFlag: 'c7',
      rightsChar: 'c8',
      image: 'c9',
      showInSidePanel: 'c10',
      showConfirm: 'c13',
      displayMode: 'c14',
      lineNo: 'c15',
      recordSpecific: 'c16',
      linkID: 'c17',
      formNo: '2',
      fieldName: 'item_code',
      autoInvoke: '',
    },
  ])
  expect(buttons).toEqual([{ formNo: '1', name: 'Next', title: 'Weiter' }])
})

test('what is inside a link is no form and no right of the object, whatever it is called', () => {
  const link = '<link formNo="1"><object>customer</object><form>1</form><title>Customer</title><rights>V</rights></link>'
  const { forms, object, links, columns } = readObjectDetails(
    `<Root>${link}<columns>${link}</columns><form no="1"/><refSeries>SO</refSeries></Root>`,
  )
  expect([forms.map(({ no }) => no), object.rights]).toEqual([['1'], ''])
  for (const read of [links, columns]) expect(read).toMatchObject([{ targetObject: 'customer', linkForm: '1', title: 'Customer' }])
})

test('what is no description of an object is refused; one of a report has no form', () => {
  expect(readObjectDetails('<Root><rights>V</rights></Root>')).toMatchObject({ object: { rights: 'V' }, forms: [] })
  for (const text of ['false', '', '<Root/>', '<Root><detail/></Root>']) expect(() => readObjectDetails(text)).toThrow()
  expect(() => readLinkInfo({ TargetObject: 'item', FormNo: 1 })).toThrow('FormNo')
})
