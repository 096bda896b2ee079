/*
 * Pins down how a reply is told apart from a refusal, and what its errors say. The same error is
 * written in two shapes, typed and named, and put into whole, broken and misleading replies. Many
 * cases come in pairs, where the same words count as a refusal in one place and as mere content in
 * another.
 */
import { expect, test } from 'vitest'
import { errorWords, readErrors, readRefusal } from './refusal.ts'

const stock = { message: 'No stock', description: '<3 "left"' }
/**
 * Here message and description go by place, as the first and second child. The description holds a
 * "<", so it needs CDATA.
 */
const typed = '<error id="VT1" type="x" domID="2"><a>No stock</a><b><![CDATA[<3 "left"]]></b></error>'
/**
 * The inner error element holds a code and must not be counted as a second error.
 */
const named = `<error><error>VT1</error><message>No stock</message><description><![CDATA[<3 "left"]]></description><type>W</type></error>`

test.each([
  ['by place', `<Root><Errors>${typed}</Errors></Root>`, { ...stock, id: 'VT1', type: 'X', domID: '2', isTyped: true }],
  ['by name', `<Root><Errors>${named}</Errors><Detail1/></Root>`, { ...stock, type: 'W' }],
  ['in the second list', `<A><Errors></Errors></A><B><Errors>${named}</Errors></B>`, stock],
  ['without a list', `<?xml version="1.0"?><Root>${typed}</Root>`, stock],
  ['in a reply that is broken elsewhere', `<Root><Errors>${typed}</Errors><Detail1>5 < 6`, stock],
  ['as a bare text', '<Errors> No stock </Errors>', { description: 'No stock' }],
  ['without a description', '<Errors><error><error>VT1</error><message>No stock</message></error></Errors>', { message: 'No stock' }],
])('errors %s', (_, reply, error) => {
  // toMatchObject ignores further fields of an error, but the array must hold exactly one.
  expect(readErrors(reply)).toMatchObject([error])
})

test('a typed error says its message, too; a named one only when it has no description', () => {
  const say = (errors: string): string => errorWords(readErrors(`<Errors>${errors}</Errors>`)!)
  // Three lines from two errors: message and description of the typed one, then the description
  // alone of the named one.
  expect(say(typed + named)).toBe(`No stock\n${stock.description}\n${stock.description}`)
  expect(say('<error><message>No stock</message></error>')).toBe('No stock')
})

// An undefined kind means that the reply is no refusal. "Session Expired" counts as the whole text
// or as a message, but not within a longer remark. INVALID_DOCUMENT means signed out by itself,
// yet gives way to an error list that comes with it.
test.each([
  [500, '<Root/>', 'failed'],
  [0, '', 'failed'],
  [200, 'Session Expired', 'signed out'],
  [401, 'Session Expired', 'signed out'],
  [200, '<html><body>Session Expired</body></html>', 'signed out'],
  [200, '<Root><Errors><error><message>Session Expired</message></error></Errors></Root>', 'signed out'],
  [200, '{"message":"Session Expired"}', 'signed out'],
  [200, '<Root><Errors/><Detail1><remark>Session Expired again!</remark></Detail1></Root>', undefined],
  [200, '{"posts":[{"text":"Session Expired again!"}]}', undefined],
  [200, '<Errors><error id="1"><message/><description><![CDATA[INVALID_ACCESS]]></description></error></Errors>', 'signed out'],
  [200, 'ERR_MSG :INVALID_DOCUMENT', 'signed out'],
  [200, `ERR_MSG :INVALID_DOCUMENT<Errors>${typed}</Errors>`, 'errors'],
  [200, '<Root><Errors><Error id="1" type="E"/></Errors></Root>', 'errors'],
  [200, '<Exception>null</Exception>', 'exception'],
  [200, `<Root><remark><![CDATA[<Errors>]]></remark><Errors>${typed}</Errors></Root>`, 'errors'],
  [200, `<Root><remark><![CDATA[5 < 6<Errors>${typed}</Errors>`, 'errors'],
  [200, ' False\n', 'refused'],
  [200, '<!DOCTYPE html><title>Guest network</title>', 'error page'],
  [200, '<Root><Errors>\n</Errors><Detail1>1</Detail1></Root>', undefined],
  [200, '<?xml version="1.0"?><!-- Wi-Fi --><!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0"><html/>', 'error page'],
  [200, '<script>location = "/login"</script>', 'error page'],
  [200, 'No list. ERR_MSG :INVALID_DOCUMENT', 'signed out'],
  [200, '<Root><remark><![CDATA[ERR_MSG :INVALID_DOCUMENT]]></remark></Root>', undefined],
  [200, '<!-- html --><Root/>', undefined],
  [200, '', undefined],
  [204, '', undefined],
])('%i %s', (status, reply, kind) => {
  expect(readRefusal(status, reply)?.kind).toBe(kind)
})

const own = '<error id="1" type="X"><a>No</a><b>stock</b></error>'
// The bare error is tried too, because an error without a list around it is otherwise read as one.
test.each(['<Exception>', `<Errors>${own}</Errors>`, own])(
  'what people write into their records says nothing of the reply: %s',
  (words) => {
    expect(readRefusal(200, `<Root><Detail1><remark><![CDATA[${words}]]></remark></Detail1></Root>`)).toBeUndefined()
    expect(readRefusal(200, JSON.stringify({ DETAILS: [{ remark: words }] }))).toBeUndefined()
  },
)
