import { expect, test } from 'vitest'
import { addScreens } from '../../client/core/screens.ts'
import { ZynStorageIndexedDB } from '../../client/core/storage/ZynStorageIndexedDB.ts'
import { forgetUser } from '../../kit/ofUser.ts'
import { onPage } from '../../kit/window.ts'
import { page } from '../window.ts'
import { offerClientFunctions } from './clientFunctions.ts'
// Loaded on first use; a busy machine takes longer for that than the tests wait.
import './openObjects.ts'

offerClientFunctions()

test('a new picture takes the place of that user only', () => {
  const sources = ['users/DEMO.png', 'users/DEMO.png?v=2', 'users/DEMO2.png', 'users/MYDEMO.png', 'DEMO/logo.png']
  document.body.replaceChildren(...sources.map((src) => Object.assign(new Image(), { src })))
  onPage<(path: string, userId: string) => string>('changeProfilePicOfPosts')?.('new.png', 'DEMO')
  expect([...document.images].map((image) => image.getAttribute('src'))).toEqual(['new.png', 'new.png', ...sources.slice(2)])
})

test('a dashboard opens by its number, and by nothing else', async () => {
  const opened: unknown[] = []
  const open = (_: unknown, what: unknown): never => {
    opened.push(what)
    return { enter() {} } as never
  }
  addScreens({ dashboard: async () => ({ open }) })
  for (const index of [null, '', 'x', '1.5', ' 2 ']) onPage<(index: unknown) => void>('redirectDashboard')?.(index)
  await expect.poll(() => opened).toEqual([{ page: 2 }])
})

test('what scripts have found on the device goes with its user: a value that the next one lacks is not his', async () => {
  const find = (key: string) => onPage<(key: string) => Promise<void>>('getValueFrmIndexDB')!(key)
  await ZynStorageIndexedDB.setIndexedDBStoreItem('route', 'north')
  for (const key of ['route', 'missing']) await find(key)
  expect(page.idb?.Val).toBe('north')
  forgetUser()
  await find('missing')
  expect(page.idb?.Val).toBeUndefined()
})
