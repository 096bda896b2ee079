import { expect, test } from 'vitest'
import { readEnd } from '../readEnd.ts'
import { inbox } from './inbox.ts'

const entry = '<entry><ref_id>SO-1</ref_id><title>null</title><text>undefined</text></entry>'
const guestPage = '<?xml version="1.0"?><!-- Café --><html xmlns="http://www.w3.org/1999/xhtml"><head/><body>Sign in</body></html>'

test.each([
  ['a single entry', entry, [{ ref_id: 'SO-1', title: '', text: '', obj_name: '' }]],
  ['entries further down', `<Reply><list>${entry}${entry}</list></Reply>`, [{ ref_id: 'SO-1' }, { ref_id: 'SO-1' }]],
  ['nothing', '', []],
  ['an empty element', '<Root/>', []],
  ['the page of a guest network', guestPage, undefined],
])('%s', (_, text, entries) => {
  const end = readEnd(inbox, { status: 200, text })
  expect(end).toMatchObject(entries ? { kind: 'reply', reply: entries } : { kind: 'unknown' })
  if (entries && end.kind === 'reply') expect(end.reply).toHaveLength(entries.length)
})
