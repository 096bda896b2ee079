/*
 * Runs placing against a small component host that is put on the window as HostPlugin or
 * HostDashboard, and compares what that host is told. Its emitter and configuration are working
 * classes, since placing makes them with new, while its load, detach and destroy calls are mocks.
 * The server's address goes another way, from a page function or localStorage to the window and
 * back into localStorage, so globals and storage are cleared after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { placing } from './placing.ts'
import { type Emitter, page } from './window.ts'

/**
 * Events are dispatched synchronously, so what a test emits has been heard by its next line.
 */
class pluginEvtEmitter extends EventTarget implements Emitter {
  subscribe(hear: (event: unknown) => void): void {
    this.addEventListener('sent', ({ detail }: CustomEventInit) => hear(detail))
  }
  emit(detail: unknown): void {
    this.dispatchEvent(new CustomEvent('sent', { detail }))
  }
}
class pluginConfig extends Map<string, unknown> {
  put(key: string, value: unknown): void {
    this.set(key, value)
  }
}
const host = { pluginMI: 'handle', pluginEvtEmitter, pluginConfig }

afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

// Text that is no JSON becomes the name itself, with empty data. The flag counts as true for a
// boolean true or for the text true with spaces around it, so yes gives false, and compData
// carries the boolean instead of the text.
test.each([
  ['change-password', 'change-password', { 'target-id': undefined, compData: {}, cacheComp: false }],
  ['{"componentName":"places","targetId":"a","cacheComp":" true "}', 'places', { 'target-id': 'a', cacheComp: true }],
  ['{"componentName":"places","cacheComp":"yes","userID":"DEMO"}', 'places', { compData: { userID: 'DEMO' }, cacheComp: false }],
  ['{"componentName":"places","cacheComp":true}', 'places', { cacheComp: true }],
])('of %s the component host is told what it needs, and its events come back', (data, name, config) => {
  // Hands back the emitter it was given, so that the test can speak for the component.
  const loadPlugin = vi.fn((...[, , , emitter]: [string, object, unknown, Emitter]) => ({ instance: { emitter } }))
  const heard = vi.fn()
  expect(placing.loadComponent('a', data, heard)).toBeUndefined() // there is no host yet
  vi.stubGlobal('HostPlugin', { ...host, loadPlugin })
  const { emitter } = placing.loadComponent('a', data, heard) as { emitter: Emitter }
  expect(loadPlugin.mock.lastCall).toMatchObject([name, config, 'handle', emitter])
  emitter.emit('ready')
  expect(heard).toHaveBeenCalledWith('ready')
})

test('a dashboard has its own configuration, and is put aside and ended by its own name', () => {
  const [loadDashboard, detachDashboard, destroyDashboard, own] = [vi.fn(), vi.fn(), vi.fn(), new pluginEvtEmitter()]
  vi.stubGlobal('HostDashboard', { ...host, loadDashboard, detachDashboard, destroyDashboard })
  placing.loadHostDashboard('sales', '{"targetId":"a","cacheComp":"false"}')
  // Without JSON the data is empty and target-id is put as undefined; the emitter passed here is
  // used instead of a new one.
  placing.loadHostDashboard('sales', 'no JSON', own)
  const config = (compData: object, target?: string): Map<string, unknown> => {
    const whole = new pluginConfig()
    for (const [key, value] of Object.entries({ compData, 'target-id': target, cacheComp: false, metadataname: 'sales' }))
      whole.put(key, value)
    return whole
  }
  expect(loadDashboard.mock.calls).toEqual([
    ['dashboard', config({ targetId: 'a', cacheComp: 'false' }, 'a'), 'handle', expect.any(pluginEvtEmitter)],
    ['dashboard', config({}), 'handle', own],
  ])
  placing.detachDashboard('sales')
  placing.detroyDashboard('sales')
  expect([detachDashboard.mock.lastCall, destroyDashboard.mock.lastCall]).toEqual([
    ['dashboard', 'sales'],
    ['dashboard', 'sales'],
  ])
})

test('the component host finds the server that the page names, else the one of the last sign-in', () => {
  const server = (): unknown[] => [placing.getQVHostURL(), page.hostURL, localStorage.HOST_URL]
  placing.setQVHostURL()
  expect(server()).toEqual(['', '', ''])
  localStorage.hostUrl = 'https://orders.tornholm.example'
  placing.setQVHostURL()
  expect(new Set(server())).toEqual(new Set([localStorage.hostUrl]))
  // An empty answer from the page still wins over the stored address, for only null or undefined
  // falls through to that.
  vi.stubGlobal('_getHostURL', () => '')
  placing.setQVHostURL()
  expect(server()).toEqual(['', '', ''])
})
