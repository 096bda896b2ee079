import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { hostConfiguration, openHostLink } from './hostLink.ts'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['', '{"region":"North","componentName":"other"}', { region: 'North', targetId: 'sales' }],
  ['dashboard', '["North"]', { targetId: 'dashboard_sales' }],
  ['', 'North', { targetId: 'sales' }],
])('form %j and input %j', (linkForm, query, configuration) => {
  const whole = { ...configuration, componentName: 'sales', cacheComp: 'false' }
  expect(hostConfiguration({ targetObject: 'sales', linkForm, query })).toEqual(whole)
})

test('a component opens over the page, in an element that is there when it is loaded', async () => {
  const list = { entry: { name: 'sales_order', type: 'T', title: 'Sales orders', id: '' }, left: new AbortController().signal }
  const link = { targetObject: 'map', linkForm: '', query: '{}' }
  const dialog = page.getByRole('dialog', { name: 'Sales orders' })
  openHostLink(list, link)
  expect(dialog.query()).toBeNull() // no component host

  vi.stubGlobal('HostPlugin', { has: (name: string) => name === 'map' })
  vi.stubGlobal('loadComponent', (id: string) => {
    document.getElementById(id)!.textContent = 'A map'
  })
  const end = vi.fn()
  vi.stubGlobal('destroyComponent', end)
  openHostLink(list, link)
  await expect.element(dialog.getByText('A map')).toBeVisible()
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  expect(dialog.query()).toBeNull()
  expect(end).toHaveBeenCalledWith('map')
})
