import { expect, test } from 'vitest'
import { openStartPage } from '../../tools/openStartPage.ts'
import { LoginForm } from './LoginForm.ts'
import { keepPlainLogin, recallPlainLogin } from './plainLogin.ts'
import { beginSignIn } from './signIn.ts'

test('the plain form comes back as its last user left it; his password is not for another server that the phone names', async () => {
  openStartPage()
  const form = new LoginForm('', () => {})
  form.set('savePassword', true)
  form.set('server', 'orders.tornholm.example')
  beginSignIn({ userId: 'DEMO', digest: 'left here' })
  await keepPlainLogin(form)

  const next = new LoginForm('', () => {})
  await recallPlainLogin(next)
  expect(next.entry).toMatchObject({ userId: 'DEMO', server: 'orders.tornholm.example', savePassword: true })
  expect(next.digest).toBe('left here')

  const preset = new LoginForm('', () => {})
  preset.presetServer('elsewhere.example')
  await recallPlainLogin(preset)
  expect([preset.entry.server, preset.digest]).toEqual(['elsewhere.example', ''])
})
