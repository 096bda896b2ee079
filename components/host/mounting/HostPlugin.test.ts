/*
 * Uses the component host as a page would: it loads components by name into the places `a` and
 * `b`, puts them aside and destroys them. `Note` serves as the component, under entries whose
 * files come at once, on demand, never, or at the second try. What a component emits is collected
 * in `heard`, marked with the place for which the emitter was made.
 */
import { html } from 'lit'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { addEntries } from './entries.ts'
import { HostComponent } from './HostComponent.ts'
import { HostPlugin } from './HostPlugin.ts'

/** A note that its user writes. */
class Note extends HostComponent {
  /**
   * The text lives only in the input, so finding it again later proves that the same element was
   * kept.
   */
  protected override render(): unknown {
    return html`<input aria-label="Note" @change=${(event: Event) => this.emit('selected', (event.target as HTMLInputElement).value)} />`
  }
}

let comes: (() => void) | undefined
/**
 * The promise stays open until a test calls `comes`, which settles the latest load.
 */
const load = (): Promise<void> => new Promise((done) => (comes = done))
/**
 * The entry is loaded for each new note, but a name can be defined only once; a second definition
 * would throw.
 */
const define = (): void => void (customElements.get('trial-note') || customElements.define('trial-note', Note))
addEntries({
  note: { element: 'trial-note', load: async () => define() },
  late: { element: 'trial-late', load },
  broken: { element: 'trial-broken', load: () => Promise.reject(new Error('404')) },
  lost: { element: 'trial-lost', load: vi.fn(load).mockRejectedValueOnce(new Error('No network')) },
})

const heard: unknown[] = []
/**
 * With `cacheComp` false a new component is made, even if one is known by that name.
 */
function place(name: string, target = 'a', cacheComp = true) {
  const emitter = new HostPlugin.pluginEvtEmitter()
  emitter.subscribe((event) => heard.push(`${target}: ${event}`))
  const data = { 'target-id': target, compData: { target }, cacheComp }
  return HostPlugin.loadPlugin(name, data, HostPlugin.pluginMI, emitter).instance as Note
}
const noteIn = (id: string): HTMLInputElement | null => document.querySelector(`#${id} input`)

beforeEach(() => {
  // Ends what the last test has left. Known components are kept outside the document, so emptying
  // the body alone wouldn't end them.
  forgetUser()
  heard.length = 0
  document.body.innerHTML = '<div id="a"></div><div id="b"></div>'
})

test('a cached component comes back as it was left, and goes on speaking to its first page', async () => {
  const note = place('note')
  await expect.poll(() => noteIn('a')).not.toBeNull()
  noteIn('a')!.value = 'Call back'
  HostPlugin.detachPlugin('note')

  // The element is returned at once, with its new data, though it appears in `b` only after a wait
  // of 500 ms.
  expect(place('note', 'b')).toBe(note)
  expect(note.pluginMetadata).toMatchObject({ compData: { target: 'b' } })
  await expect.poll(() => noteIn('b')?.value).toBe('Call back')
  noteIn('b')!.dispatchEvent(new Event('change', { bubbles: true }))
  // The listener was attached when the component was created, with the emitter of that time. The
  // one passed for `b` is not used.
  expect(heard).toEqual(['a: Call back'])

  expect(place('note', 'a', false)).not.toBe(note)
  expect(note.isConnected).toBe(true)
})

test('who puts a component aside again before it is shown doesn’t see it', async () => {
  // Has to precede the second placing, whose delayed showing is meant to run on these timers.
  vi.useFakeTimers()
  place('note')
  HostPlugin.detachPlugin('note')
  place('note', 'b')
  HostPlugin.detachPlugin('note')
  vi.runAllTimers()
  expect(noteIn('b')).toBeNull()
  vi.useRealTimers()
})

test('a component ends when its page, its user or another in its place ends it', () => {
  const [first, second] = [place('note'), place('note', 'a', false)]
  // A new component in the same place ends the earlier one; in another place, as with `covering`
  // below, both live on.
  expect([first.ended.aborted, second.ended.aborted]).toEqual([true, false])
  HostPlugin.destroyPlugin('note')
  expect([second.ended.aborted, second.isConnected]).toEqual([true, false])
  const third = place('note')
  expect(third).not.toBe(second)
  const covering = place('note', 'b', false)
  // Destroying by name ends the latest first: `covering` goes, `third` remains and needs a second
  // call.
  HostPlugin.destroyPlugin('note')
  expect([covering.ended.aborted, third.ended.aborted]).toEqual([true, false])
  HostPlugin.destroyPlugin('note')
  expect(third.ended.aborted).toBe(true)
  const last = place('note')
  HostPlugin.detachPlugin('note')
  forgetUser()
  expect([last.ended.aborted, place('note')]).toEqual([true, expect.not.objectContaining(last)])
})

test('what the page says or reads before a component’s file has come is not lost', async () => {
  const element = place('late')
  const { pluginId } = element
  // The element has no class yet and so no `setPluginMetadata`; the loader writes the property
  // directly, and it must outlast the upgrade.
  place('late', 'b')
  // A class can be registered under one name only, hence the empty subclass.
  customElements.define('trial-late', class extends Note {})
  comes?.()
  await expect.poll(() => noteIn('b')).not.toBeNull()
  expect(element.pluginMetadata).toMatchObject({ compData: { target: 'b' } })
  expect([pluginId, element.pluginId]).toEqual([expect.stringMatching(/^trial-late_\d+$/), pluginId])
})

test('a component whose file was lost comes with the next try, and is the one that its page knows', async () => {
  const element = place('lost')
  // The new try places the same element again. Its load stays open this time; the definition below
  // is what brings it to life.
  await page.getByRole('button', { name: 'Try again' }).click()
  customElements.define('trial-lost', class extends Note {})
  await expect.poll(() => noteIn('a')).not.toBeNull()
  HostPlugin.destroyPlugin('lost')
  expect([element.ended.aborted, noteIn('a')]).toEqual([true, null])
})

// An unknown name is told in its place, a failed file too but with another try, and a missing
// place in a popup.
test.each([
  ['unknown', 'a', '#a [role=alert]'],
  ['broken', 'a', '#a [role=alert]'],
  ['note', 'nowhere', '[role=alertdialog]'],
])('a component “%s” that can’t be shown in “%s” is told', async (name, target, where) => {
  place(name, target)
  await expect.poll(() => document.querySelector(where)?.textContent).toContain('can’t be shown')
  if (target === 'nowhere') await page.getByRole('button').click()
})

test('of a popup and the page below it that hold the same id, the popup gets the component', async () => {
  // Stands later in the document than the first `a`, and the last match is taken.
  document.body.insertAdjacentHTML('beforeend', '<section><div id="a"></div></section>')
  place('note')
  await expect.poll(() => document.querySelector('section input')).not.toBeNull()
})
