/*
 * Draws a map with its markers into a page element and plays its user: pins are dragged or tapped,
 * places are searched for, questions are answered. What the map emits lands in `told`, and the
 * tests compare that list, the pins and the open window with what they expect. Map, addresses and
 * dialogs come asynchronously, so most expectations are polled.
 */
import { html, render } from 'lit'
import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { letFail } from '../../../standin/server/instructions.ts'
import { dragPin } from '../../../tools/dragPin.ts'
import type { QVMapComponent } from './QVMapComponent.ts'
import type { QVMarkerComponent } from './QVMarkerComponent.ts'
import './QVMapComponent.ts'

const page = document.body.appendChild(document.createElement('main'))
const told: [string, unknown][] = []
/**
 * For a moved marker the detail is the live element itself, so what the map writes to it later can
 * still be read through `told`.
 */
const tell = ({ type, detail }: Event & { detail?: unknown }): void => void told.push([type, detail])

afterEach(() => {
  // Takes the map out of the document, so that the next test gets a new element and not an update
  // of this one.
  render(null, page)
  told.length = 0
  vi.unstubAllGlobals()
})

function draw(geoPosition: string, markers: unknown = ''): QVMapComponent {
  // Drawn twice within a test, the same element stays and only gets the new position.
  render(html`<qv-map geoPosition=${geoPosition} @onLocationChange=${tell} @onMarkerChange=${tell}>${markers}</qv-map>`, page)
  return page.querySelector('qv-map')!
}
const pins = (): HTMLElement[] => [...page.querySelectorAll<HTMLElement>('.mapPin')]
/**
 * Undefined as long as no window is open, which lets a poll go on.
 */
const inWindow = (): string | undefined => page.querySelector('.mapWindow')?.textContent?.trim()

const answer = async (name: string): Promise<void> => {
  await expect.poll(() => document.querySelector('.popup_title')?.textContent).toBe('Confirm Location')
  document.querySelector<HTMLElement>(name)!.click()
}

test('a dragged marker goes back unless the user confirms; then its owner hears of it, and it has a new address', async () => {
  const place = { id: 7 }
  const marker = html`<qv-marker lat="48.137" lng="11.575" label="B" draggable .extraJSON=${place}></qv-marker>`
  draw('48.137,11.575', marker)
  await expect.poll(() => pins()).toHaveLength(1)
  const before = pins()[0]!.getBoundingClientRect().left
  await dragPin(pins()[0]!, 90)
  await answer('.confDialogCancel')
  // After a refusal the map only draws its pins again, from the `lat` and `lng` that were never
  // changed.
  await expect.poll(() => pins()[0]!.getBoundingClientRect().left).toBe(before)
  expect(told).toEqual([])

  await dragPin(pins()[0]!, 90)
  await answer('.confDialogConfirm')
  await expect.poll(() => told).toHaveLength(1)
  const [name, moved] = told[0] as [string, QVMarkerComponent]
  // The pin went sideways: the latitude is the same to three decimals, while the longitude has
  // grown from 11.575.
  expect([name, moved.extraJSON, moved.lat.toFixed(3), moved.lng > 11.576]).toEqual(['onMarkerChange', place, '48.137', true])
  // The event is emitted while the address is still being looked up, so the address has to be
  // waited for.
  await expect.poll(() => moved.descr).toMatch(/, München$/)
})

test('an unknown position becomes that of the device, unless the user has chosen a place by then', async () => {
  let found = (_: { latitude: number; longitude: number }): void => {}
  // Must be there before the map is drawn, for a latitude of 0 makes the map ask at once. `found`
  // then answers the latest request.
  vi.stubGlobal('getCurrentLatLongPosition', (take: typeof found) => {
    found = take
  })
  draw('0,0')
  // Without this wait the missing pins could just mean that the map hasn't been loaded yet.
  await expect.poll(() => page.querySelector('.leaflet-tile-pane')).toBeTruthy()
  expect(pins()).toEqual([])
  found({ latitude: 55.676, longitude: 12.568 })
  await expect.poll(() => inWindow()).toMatch(/, København$/)
  expect(told).toEqual([['onLocationChange', '55.676,12.568']])
  // For the next place it is asked for anew: meanwhile the page may go and come back.
  for (const next of ['55.676,12.568', '0,0']) await draw(next).updateComplete
  // The text is "0,0" again, just as when the first answer was asked for. Were that answer still
  // held, it would now fit and could be told a second time.
  const main = page.parentElement!
  page.remove()
  main.append(page)
  expect(told).toHaveLength(1)

  draw('0,1')
  await userEvent.type(page.querySelector('input')!, 'Køge')
  await expect.poll(() => page.querySelector('[role="option"]')?.textContent).toContain('Køge')
  await userEvent.keyboard('{Enter}')
  // This answer belongs to "0,1", but the position is "55.458,12.182" by now, so the map drops it.
  found({ latitude: 55.676, longitude: 12.568 })
  await expect.poll(() => inWindow()).toMatch(/, Køge$/)
  expect(told.slice(1)).toEqual([['onLocationChange', '55.458,12.182']])

  // A map that is gone for good chooses nothing for the one in its place.
  draw('0,2')
  render(null, page)
  found({ latitude: 55.676, longitude: 12.568 })
  expect(told).toHaveLength(2)
})

test('of markers at one place all but the last move apart', async () => {
  const marker = html`<qv-marker lat="48.137" lng="11.575"></qv-marker>`
  // The fourth has no usable longitude and gets no pin: four markers, three pins.
  draw('48.137,11.575', [marker, marker, marker, html`<qv-marker lat="48" lng="NaN"></qv-marker>`])
  await expect.poll(() => pins()).toHaveLength(3)
  const markers = [...page.querySelectorAll('qv-marker')] as QVMarkerComponent[]
  // The markers are taken in order. The first two still share their place with a later one and are
  // moved; by then the third is alone and stays. The fourth is false because it was elsewhere from
  // the start.
  expect(markers.map(({ lat, lng }) => lat === 48.137 && lng === 11.575)).toEqual([false, false, true, false])
  for (const { lat } of markers.slice(0, 2)) expect(Math.abs(lat / 48.137 - 1)).toBeLessThanOrEqual(0.000001)
})

test.each([
  { draggable: true, answered: '.confDialogConfirm', moves: true },
  { draggable: true, answered: '.confDialogCancel', moves: false },
  { draggable: false, moves: false },
])('a tapped marker follows the search only where its user wants that, and may: %o', async ({ draggable, answered, moves }) => {
  draw('48.137,11.575', html`<qv-marker lat="48.137" lng="11.575" ?draggable=${draggable}></qv-marker>`)
  await expect.poll(() => pins()).toHaveLength(1)
  // The tap also makes this the selected marker, to which a search result may then apply.
  pins()[0]!.click()
  await expect.poll(() => inWindow()).toMatch(/, München$/)
  await userEvent.type(page.querySelector('input')!, 'Odense')
  await expect.poll(() => page.querySelector('[role="option"]')?.textContent).toContain('Odense')
  page.querySelector<HTMLElement>('[role="option"]')!.click()
  // For a marker that can't be dragged no question is asked, so there is nothing to answer.
  if (answered) await answer(answered)
  const marker = page.querySelector<QVMarkerComponent>('qv-marker')!
  // The position follows the search in all three cases, before the question is answered; the
  // marker's own event needs the consent.
  await expect.poll(() => told.map(([name]) => name)).toEqual(['onLocationChange', ...(moves ? ['onMarkerChange'] : [])])
  expect([marker.lat, marker.lng]).toEqual(moves ? [55.396, 10.388] : [48.137, 11.575])
})

test('a tapped marker says when its address can’t be had', async () => {
  draw('48.137,11.575', html`<qv-marker lat="48.137" lng="11.575"></qv-marker>`)
  await expect.poll(() => pins()).toHaveLength(1)
  // Has to come before the tap, which sends the request for the address.
  await letFail({ what: 'status 500', path: 'maps/address' })
  pins()[0]!.click()
  await expect.poll(() => inWindow()).toBe('No address is known here.')
})
