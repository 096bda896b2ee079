/*
 * Checks how a component or dashboard opens in a popup over the page and how that popup ends. The
 * host's loaders are replaced by globals that write what they receive into the popup, so its text
 * shows which data was passed. Stubs and stored values are removed after each test, since openings
 * look both up anew.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openings } from './openings.ts'
import '../../kit/theme.css'
import '../../kit/parts.css'

const dialog = page.getByRole('dialog')
/**
 * Stands in for a loader: it finds the element that the JSON names as targetId and shows the JSON
 * itself there.
 */
const place = (_: string, data: string): void => document.getElementById(JSON.parse(data).targetId)!.replaceChildren(data)
afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

test('a component opens over the page, and ends with its popup', async () => {
  // A host that doesn't have the component leads to an alert, and no empty popup may stay behind
  // it.
  vi.stubGlobal('HostPlugin', { has: () => false })
  openings.openComponentHost('content-library', 'explore', { folder: 'A' })
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('can\'t open "content-library" yet')
  await page.getByRole('button').click()
  expect(dialog.query()).toBeNull()
  const end = vi.fn()
  for (const [name, value] of Object.entries({ HostPlugin: { loadPlugin: place }, loadComponent: place, destroyComponent: end }))
    vi.stubGlobal(name, value)
  openings.openComponentHost('content-library', 'explore', { folder: 'A' })
  await expect.element(dialog).toHaveTextContent('"componentName":"content-library","data":{"folder":"A"}')
  await page.getByRole('button', { name: 'Close' }).click()
  expect(dialog.query()).toBeNull()
  // Closing the popup must also end the component, by its name.
  expect(end).toHaveBeenCalledWith('content-library')
})

test('who leaves a component by its own way out has closed the popup, too', async () => {
  const load = vi.fn<(target: string, data: string, hear: (event: object) => void) => void>(place)
  for (const [name, value] of Object.entries({ HostPlugin: { loadPlugin: place }, loadComponent: load, destroyComponent: vi.fn() }))
    vi.stubGlobal(name, value)
  openings.openComponentHost('presentation-page', 'explore')
  await expect.element(dialog).toHaveTextContent('presentation-page')
  // The third argument of the loader is the function by which a component reports events; calling
  // it with "left" plays the user's way out inside the component.
  load.mock.lastCall![2]({ id: 'left' })
  await expect.element(dialog).not.toBeInTheDocument()
})

test('a dashboard opens on its own page where the user has one, else over the page', async () => {
  localStorage.userName = 'DEMO'
  // The list is stored under the user's name. "visits" is in it with page 3, so it is redirected
  // there and no popup opens; "sales" is not, so it gets one.
  localStorage.dashboard_list_DEMO = '[{"dbrResource":"visits","pageIndex":3}]'
  const [redirectDashboard, detroyDashboard] = [vi.fn(), vi.fn()]
  const functions = { HostPlugin: { loadPlugin: place }, HostDashboard: {}, loadHostDashboard: place, redirectDashboard, detroyDashboard }
  for (const [name, value] of Object.entries(functions)) vi.stubGlobal(name, value)
  openings.openComponentHost('visits', 'dashboard')
  expect([redirectDashboard.mock.calls, dialog.query()]).toEqual([[[3]], null])
  openings.openComponentHost('sales', 'dashboard')
  await expect.element(dialog).toHaveTextContent('"showHeader":true')
  await page.getByRole('button', { name: 'Close' }).click()
  expect(detroyDashboard).toHaveBeenCalledWith('sales')
})
