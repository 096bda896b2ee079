import { expect, test } from 'vitest'
import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'
import { beginSignIn } from '../signIn.ts'
import { LoginForm } from './LoginForm.ts'
import { keepPlainLogin, recallPlainLogin } from './plainLogin.ts'

test('the plain form comes back as its last user left it; his password is not for another server that the phone names', async () => {
  openStartPage()
  const form = new LoginForm('', () => {})
  form.set('savePassword', true)
  form.set('server', 'orders.tornholm.example')
  form.set('protocol', 'https')
  beginSignIn({ userId: 'DEMO', digest: 'left here' })
  await keepPlainLogin(form)

  const next = new LoginForm('', () => {})
  await recallPlainLogin(next)
  expect(next.entry).toMatchObject({ userId: 'DEMO', server: 'orders.tornholm.example', protocol: 'https', savePassword: true })
  expect(next.digest).toBe('left here')
  next.set('protocol', 'http')
  expect(next.digest).toBe('')

  const preset = new LoginForm('', () => {})
  preset.presetServer('elsewhere.example')
  await recallPlainLogin(preset)
  expect([preset.entry.server, preset.digest]).toEqual(['elsewhere.example', ''])
})

test.each([
  ['https://orders.tornholm.example', 'https', 'left here'],
  ['https://elsewhere.example', 'http', ''],
])('an older phone has kept the server without its protocol; with %s as the last one it is %s', async (hostUrl, protocol, digest) => {
  openStartPage()
  await ZynStorage.setItem('hostUrl', hostUrl)
  await ZynStorage.setItem('SAVEPASSWORD', 'true')
  await ZynStorage.setItem(globalKey('DEMOIP'), 'orders.tornholm.example')
  await protectedStore.set('USERNAME', 'DEMO')
  await protectedStore.set('PASSWORD', 'left here')
  const form = new LoginForm('', () => {})
  await recallPlainLogin(form)
  expect(form.entry).toMatchObject({ server: 'orders.tornholm.example', protocol })
  expect(form.digest).toBe(digest)
})
