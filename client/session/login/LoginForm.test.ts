/*
 * Pins down how the login form builds a server's address, when it locks a server preset by the
 * phone, and for whom it hands out a kept password digest. A bare form is driven through its
 * setters, without a page, so the order of the calls matters.
 */
import { expect, test } from 'vitest'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { LoginForm } from './LoginForm.ts'
import { serverUrl } from './loginEntry.ts'

test.each([
  ['orders.tornholm.example', 'https', 'https://orders.tornholm.example'],
  [' https://orders.tornholm.example/ ', 'http', 'https://orders.tornholm.example'],
  ['httpd.tornholm.example:8080/suite', 'http', 'http://httpd.tornholm.example:8080/suite'],
  ['  ', 'https', ''],
] as const)('the server "%s" with %s is at "%s"', (server, protocol, url) => {
  expect(serverUrl({ server, protocol })).toBe(url)
})

test('a server that the phone names is changed only by those who may', () => {
  const form = new LoginForm('qirn', () => {})
  form.set('userId', 'renee')
  form.presetServer('orders.tornholm.example')
  expect(form.isServerLocked).toBe(true)
  form.set('userId', 'QIRN.support')
  expect(form.isServerLocked).toBe(false)
  // With the field empty, the next change of user leaves the lock open, since a locked empty field
  // could not be filled in.
  form.set('server', '')
  form.set('userId', 'renee')
  expect(form.isServerLocked).toBe(false)
  form.set('server', 'test.tornholm.example')
  form.set('userId', 'renee.martin')
  expect(form.isServerLocked).toBe(true)
})

test('a password left on the device serves its user until he types another', () => {
  const form = new LoginForm('', () => {})
  form.set('userId', 'DEMO')
  form.offerKept('DEMO', '', 'left here')
  expect(form.digest).toBe('left here')
  form.set('userId', 'OTHER')
  expect(form.digest).toBe('')
  form.set('userId', 'DEMO')
  form.set('server', 'elsewhere.example')
  expect(form.digest).toBe('')
  form.set('server', '')
  form.set('userId', 'DEMO')
  // A typed password discards the kept digest for good, so emptying the field again brings nothing
  // back.
  form.set('password', 'x')
  expect(form.digest).toBe(sha256Digest('x'))
  form.set('password', '')
  expect(form.digest).toBe('')
})
