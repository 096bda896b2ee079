import { expect, test } from 'vitest'
import { readEnd } from '../readEnd.ts'
import { type Booked, type Finish, finishTransaction, nameRecord } from './finishTransaction.ts'

const endOf = (text: string) => {
  const end = readEnd(finishTransaction, { status: 200, text })
  return end.kind === 'reply' ? end.reply : end.kind
}

test.each<[string, Pick<Finish, 'mode' | 'keys'>, string]>([
  ['<prv_tran_id> 42 </prv_tran_id>', { mode: 'A', keys: '' }, '42'],
  ['<Reply><prv_tran_id>42</prv_tran_id></Reply>', { mode: 'E', keys: 'S1:SO-7:' }, 'S1:SO-7'],
  ['<Reply><prv_tran_id>Error 42</prv_tran_id></Reply>', { mode: 'A', keys: '' }, 'Error 42'],
  ['<Root><prv_tran_id>42</prv_tran_id><Detail1 dbID="SO-8">Booked</Detail1></Root>', { mode: 'E', keys: 'SO-7:' }, 'SO-8'],
  ['<Root><prv_tran_id>42</prv_tran_id><Message>Ships today</Message></Root>', { mode: 'A', keys: '' }, '42'],
])('%s to a finish of %o books record %s', (text, finish, key) => {
  expect(nameRecord(endOf(text) as Booked, finish)).toMatchObject({ kind: 'booked', key })
})

test.each([
  ['<Root><Detail1>endTransactionWizard</Detail1></Root>', { kind: 'not sent' }],
  ['<Root><Detail1>Saved</Detail1></Root>', { kind: 'unnamed', says: 'Saved' }],
  ['SUCCESS', { kind: 'unnamed', says: 'SUCCESS' }],
  ['Stocktaking until 14:00', 'unknown'],
  ['<Root><Detail1>false</Detail1></Root>', 'refused'],
  ['Error: the order is locked', 'refused'],
  ['<Root><prv_tran_id>42</prv_tran_id><Message type="E">Locked</Message></Root>', 'refused'],
  ['', 'unknown'],
  ['null', 'unknown'],
  ['<Root><prv_tran_id>42', 'unknown'],
])('%j names no transaction', (text, end) => expect(endOf(text)).toEqual(end))
