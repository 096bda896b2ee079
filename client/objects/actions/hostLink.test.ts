/*
 * Checks what the component host is told and how a link opens a component over the page. The host
 * is played by stubbed globals, so the second test can see the link refused before they exist,
 * then stopped for lack of a record, then opened and closed.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page as browser } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ObjDetails } from '../details/ObjDetails.ts'
import { canFollow, followLink } from './followLink.ts'
import { hostConfiguration } from './hostLink.ts'

// Takes the stubbed host away again, so that no later test finds it.
afterEach(() => vi.unstubAllGlobals())

// Only a JSON object adds to the configuration: the array and the bare word are dropped. The
// "other" in the first input loses, since the link's own names are spread in after it.
test.each([
  ['', '{"region":"North","componentName":"other"}', { region: 'North', targetId: 'sales' }],
  ['dashboard', '["North"]', { targetId: 'dashboard_sales' }],
  ['', 'North', { targetId: 'sales' }],
])('form %j and input %j', (linkForm, query, configuration) => {
  const whole = { ...configuration, componentName: 'sales', cacheComp: 'false' }
  expect(hostConfiguration({ targetObject: 'sales', linkForm, query })).toEqual(whole)
})

test('a link to a component is there with the component, and opens it over the page until that is left', async () => {
  const entry = { name: 'sales_order', type: 'T', title: 'Sales orders', id: '' }
  const details = new ObjDetails(entry.name)
  // `left` is the one thing read from the page, and this signal never fires, so only "Cancel" can
  // end the dialog.
  const page = { left: new AbortController().signal } as WallToWallPanel
  const link = { linkType: 'A', targetObject: 'map', linkForm: 'LINK', linkArg: '{"region":":region:"}' } as LinkActionInfoBean
  expect(canFollow(link, details)).toBe(false)

  const end = vi.fn()
  const load = (id: string, data: string): void => document.getElementById(id)!.append(`A map of the ${JSON.parse(data).region}`)
  const functions = { HostPlugin: { has: (name: string) => name === 'map', loadPlugin: load }, loadComponent: load, destroyComponent: end }
  for (const [name, value] of Object.entries(functions)) vi.stubGlobal(name, value)
  expect(canFollow(link, details)).toBe(true)
  // ":region:" can't be filled without a record, so an alert comes instead of the dialog. It is
  // pressed while the link is still being followed.
  await Promise.all([
    followLink({ entry, details, records: [], from: () => page }, link),
    browser.getByRole('alertdialog').getByRole('button').click(),
  ])
  // The quotation marks show that the value is put into the parsed input and written out as JSON
  // again; pasted in as text, they would break the parsing in `load`.
  const record = { key: 'SO-1:', keyNames: 'order_no:', data: { region: 'North "&" South' } }
  await followLink({ entry, details, records: [record], from: () => page }, link)
  const dialog = browser.getByRole('dialog', { name: 'Sales orders' })
  await expect.element(dialog.getByText('A map of the North "&" South')).toBeVisible()
  await dialog.getByRole('button', { name: 'Cancel' }).click()
  expect(dialog.query()).toBeNull()
  expect(end).toHaveBeenCalledWith('map')
})
