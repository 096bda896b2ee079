import { expect, test } from 'vitest'
import { readXml } from '../../kit/texts/xml.ts'
import type { Caller } from '../exchange.ts'
import { readEnd } from '../readEnd.ts'
import { readInbox } from './inbox.ts'
import { type Signature, signOff } from './signOff.ts'

const caller: Caller = { userCode: 'DEMO', application: 'SFA', profile: '', common: {}, interface: 'MOBILE' }
const [entry] = readInbox(
  '<Root><entry><obj_name>sales_order</obj_name><ref_ser>S&amp;O</ref_ser><ref_id>SO-1</ref_id><line_no>0</line_no></entry></Root>',
)
const signature: Signature = { entry: entry!, status: 'R', remark: 'No', changes: {} }
const sent = (given: Partial<Signature>) => {
  const whole = { ...signature, ...given }
  const { XML_STRING = '' } = signOff.parameters(whole, caller)
  return [...readXml(String(XML_STRING))!.firstElementChild!.children].map(({ nodeName, textContent }) => [nodeName, textContent])
}

test('an entry without a process may be signed and rejected', () => {
  expect(entry?.actions).toEqual({ S: [], R: [] })
})

test('whatever a remark says, it is the remark; one that was chosen goes along', () => {
  const remark = '<b>5 < 7</b> ]]></Remarks><status>S</status>'
  const values = [
    ...[
      ['obj_name', 'sales_order'],
      ['ref_ser', 'S&O'],
      ['ref_id', 'SO-1'],
      ['line_no', '0'],
      ['user_id', ''],
    ],
    ...[
      ['Remarks', remark],
      ['status', 'R'],
      ['site_code', ''],
    ],
  ]
  expect(sent({ remark })).toEqual(values)
  expect(sent({ remark, predefined: 'Too dear' })).toEqual([...values, ['PreDefRemark', 'Too dear']])
})

test.each([
  ['<Root><Detail>Success</Detail></Root>', 'Success'],
  ['<Reply><Detail>Already approved by SINGLE</Detail></Reply>', 'Already approved by SINGLE'],
  ['<Root><Detail/></Root>', ''],
  ['<Root><Detail>true</Detail></Root>', undefined],
  ['true', undefined],
  ['Stocktaking until 14:00', 'unknown'],
  ['<Root/>', 'unknown'],
  ['', 'unknown'],
  ['<Errors><error id="1"><message>Locked</message></error></Errors>', 'refused'],
])('%s in answer to a signature says %s', (text, says) => {
  const end = readEnd(signOff, { status: 200, text })
  expect(end.kind === 'reply' ? end.reply : end.kind).toBe(says)
})
