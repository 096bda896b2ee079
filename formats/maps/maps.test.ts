/*
 * Tries the map fields in a browser, with a test server behind the searches, addresses and heights
 * that can be told to be late or to fail. Most tests draw a field, open its popup, act as a user
 * would and compare what the form was told, as pairs of the old and the new value. Maps and
 * answers arrive in their own time, so many checks poll. The last test calls the functions for
 * pages directly, without a field.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import '../../start/formats.ts'
import '../../kit/theme.css'
import '../../kit/parts.css'
import { onPage } from '../../kit/window.ts'
import { letFail, startAfresh } from '../../standin/server/instructions.ts'
import { dragPin } from '../../tools/dragPin.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField } from '../../tools/showField.ts'

beforeEach(openStartPage)
// The last test puts its own setLatlong on the window; if it stayed, later tests would talk to
// that one.
afterEach(async () => {
  vi.unstubAllGlobals()
  await startAfresh()
})

const id = 'Detail1.1.x'
/**
 * Null when nothing matches, in spite of the type. With an empty selector it finds the popup
 * itself, so a null from find('') means that the popup has closed.
 */
const find = <E extends HTMLElement>(selector: string): E => document.querySelector<E>(`.mapPopup ${selector}`)!
const press = (selector: string): void => find(selector).click()
const pins = (): HTMLElement[] => [...document.querySelectorAll<HTMLElement>('.mapPopup .mapPin')]
const alerts = (): string[] => [...document.querySelectorAll('.popup_message')].map(({ textContent }) => textContent!)

async function openMap(column: Record<string, string>, value: string) {
  const shown = showField(column, value)
  document.getElementById(id)!.click()
  // The popup opens at once, but its map is made asynchronously, and pins can't be there before
  // it.
  await expect.poll(() => find('.leaflet-tile-pane')).toBeTruthy()
  return shown
}

/**
 * Waits for a suggestion with the first word of the name before pressing Enter, so that Enter
 * meets a list that is already shown.
 */
async function look(name: string): Promise<void> {
  await userEvent.fill(find('input[type="search"]'), name)
  await expect.poll(() => find('[role="option"]')?.textContent).toContain(name.split(' ')[0])
  await userEvent.keyboard('{Enter}')
}

// Brackets go only when the value reads as a position. "(91, 0)" exceeds the 90 degrees of a
// latitude, and in "(55.6, 12, 9)" all behind the first comma, " 12, 9", is taken as the
// longitude, which is no number; both keep their text and get no map.
test.each([
  ['(51.477928, -0.001545)', '51.477928, -0.001545', true],
  ['48.137,11.575', '48.137,11.575', true],
  ['abc', 'abc', false],
  ['(91, 0)', '(91, 0)', false],
  ['(55.6, 12, 9)', '(55.6, 12, 9)', false],
  ['', '', false],
])('a form says of the position "%s": "%s"', (value, words, hasMap) => {
  const { element } = showField({ format: '[xmltype]' }, value)
  expect(element.querySelector('.client-map-field')!.textContent).toBe(words)
  expect(element.querySelector('.mapArea') !== null).toBe(hasMap)
})

/** In an empty field nothing has been chosen as long as its user has only looked around. */
async function hearNotChosen(): Promise<void> {
  await expect.poll(alerts).toEqual([expect.stringContaining('No place is chosen yet')])
  document.querySelector<HTMLElement>('.popup_panel button')!.click()
  // The message leaves the map popup open, so it must be cancelled before the caller can see it
  // gone.
  press('.cancelButton')
}

test('only what the user moves is a change: not a map that was looked at, nor the place at which an empty one begins', async () => {
  // The last value would come back as "(48.137, 11.575)" if it were written anew, so an empty list
  // of changes proves that it wasn't.
  for (const value of ['', 'abc', '48.1370000,11.575']) {
    const { told } = await openMap({ format: '[Map]' }, value)
    await expect.poll(() => pins()).toHaveLength(1)
    press('.doneButton')
    if (!value) await hearNotChosen()
    await expect.poll(() => find('')).toBeNull()
    expect(told).toEqual([])
  }
})

test('a position is searched, dragged, and its address follows; what a script says last counts', async () => {
  const { told } = await openMap({ format: '[xmltype]' }, '(48.137, 11.575)')
  const name = (): string => find<HTMLInputElement>('#pac-input').value
  await expect.poll(name).toMatch(/, München$/)
  await look('Køge')
  expect(name()).toBe('Køge')
  await dragPin(pins()[0]!, 60)
  await expect.poll(name).toMatch(/ \d+, Køge$/)
  press('.doneButton')
  // A dragged pin ends at no exact spot, so only the first decimals are fixed. The longitude may
  // have six decimals at most, as writeDegrees rounds them.
  await expect.poll(() => told).toEqual([['(48.137, 11.575)', expect.stringMatching(/^\(55\.45\d+, 12\.18\d{1,4}\)$/)]])

  document.getElementById(id)!.click()
  // It has to speak after the click, since opening the popup discards whatever was said before.
  // Done then takes this text without asking the choice.
  onPage<(place: string) => void>('setLatlong')!('(1, 2)')
  press('.doneButton')
  await expect.poll(() => told.at(-1)?.[1]).toBe('(1, 2)')
})

test('an address that comes late takes nothing from who is typing; Enter means the first place, however slow the service', async () => {
  await letFail([
    { what: 'late', path: 'maps/address', ms: 500 },
    { what: 'late', path: 'maps/search', ms: 500 },
  ])
  const { told } = await openMap({ format: '[xmltype]' }, '(48.137, 11.575)')
  const box = find<HTMLInputElement>('#pac-input')
  await userEvent.fill(box, 'Roskilde')
  // Longer than the 500 ms by which the address is late, so the one for the first position has
  // been answered by now and would have replaced the typed text.
  await new Promise((end) => setTimeout(end, 700))
  expect(box.value).toBe('Roskilde')
  await userEvent.fill(box, 'køg')
  // Pressed while the search is still waiting for its late answer; the first place must be taken
  // once that comes, and no list may open afterwards.
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => box.value).toBe('Køge')
  expect(document.querySelector('[role="option"]')).toBeNull()
  press('.doneButton')
  await expect.poll(() => told.at(-1)?.[1]).toBe('(55.458, 12.182)')
})

test('who is done before he has chosen one of the places that fit his text is shown them, once', async () => {
  const { told } = await openMap({ format: '[xmltype]' }, '')
  await userEvent.fill(find('#pac-input'), 'køg')
  press('.doneButton')
  await expect.poll(() => find('[role="option"]')?.textContent).toContain('Køge')
  // The same text doesn't hold up Done a second time. Nothing was chosen from the list, so the
  // field still counts as empty.
  press('.doneButton')
  await hearNotChosen()
  await expect.poll(() => find('')).toBeNull()
  expect(told).toEqual([])
})

/**
 * The middle stop has no coordinates, and the first has a trailing zero that writing it anew would
 * lose, which shows whether untouched stops keep their text.
 */
const route = '(55.6760, 12.568,9)~(somewhere)~(55.642, 12.08,41)'

test('a route keeps what nobody has touched, and a place has its height although Done comes at once', async () => {
  const { told, element } = await openMap({ format: '[bipolarMap]' }, route)
  expect(element.querySelector('.client-map-field')!.textContent).toBe('3 places')
  // The stop without coordinates has no pin, yet it keeps its number: the last pin says 3, not 2.
  await expect.poll(() => pins().map(({ textContent }) => textContent)).toEqual(['1', '3'])
  // Done follows well within these 600 ms, so the height 3 can be in the result only if finish()
  // has waited for it.
  await letFail({ what: 'late', path: 'maps/height', ms: 600 })
  await look('Køge')
  press('.next .button')
  // Takes out the first stop, as the selector finds the topmost button. The result therefore
  // begins with "(somewhere)".
  press('.closeButton')
  press('.doneButton')
  await expect.poll(() => told).toEqual([[route, expect.stringMatching(/^\(somewhere\)~\(55\.642, 12\.08,41\)~\(55\.458, 12\.182,3\)$/)]])
})

test('a dragged place without a height has its new position; services that fail are told of once', async () => {
  await letFail({ what: 'status 500', path: 'maps/', times: 9 })
  const { told } = await openMap({ format: '[bipolarMap]' }, route.replace('~(somewhere)', ''))
  await expect.poll(alerts).toEqual(['Geocoder failed due to: 500'])
  document.querySelector<HTMLElement>('.popup_panel button')!.click()
  await expect.poll(() => pins()).toHaveLength(2)
  await dragPin(pins()[1]!, 40)
  // Dragging asks for a height and an address, and both fail, but one message is expected. There
  // can be a new one at all because move() begins the complaints afresh.
  await expect.poll(alerts).toHaveLength(1)
  document.querySelector<HTMLElement>('.popup_panel button')!.click()
  press('.doneButton')
  // The untouched stop keeps its "55.6760", while the dragged one ends in a bare comma, its height
  // being unknown.
  await expect.poll(() => told[0]?.[1]).toMatch(/^\(55\.6760, 12\.568,9\)~\(55\.6\d*, 12\.\d+,\)$/)
})

test('below a long route the next place can still be looked for, and stands in sight once it is added', async () => {
  await openMap({ format: '[bipolarMap]' }, Array.from({ length: 20 }, () => '(55.642, 12.08,41)').join('~'))
  // Asks which element lies on top a little inside the corner. If it is covered or scrolled out of
  // the window, another element or null comes back, and contains() gives false for both.
  const isSeen = (element: Element): boolean => {
    const { x, y } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(x + 9, y + 9))
  }
  await expect.poll(() => isSeen(find('#origin-input'))).toBe(true)
  await look('Køge')
  press('.next .button')
  await expect.poll(() => isSeen(find('.place:last-child input'))).toBe(true)
  press('.doneButton')
  await expect.poll(() => find('')).toBeNull()
})

test('a route with one place stays open, one without any is empty', async () => {
  const { told } = await openMap({ format: '[bipolarMap]' }, '(55.676, 12.568,9)~(55.642, 12.08,41)')
  press('.closeButton')
  press('.doneButton')
  await expect.poll(() => find('[role="alert"]')?.textContent).toContain('A route needs two places')
  // Taking out the last stop as well makes the route empty, which is allowed and told as an empty
  // string.
  press('.closeButton')
  press('.doneButton')
  await expect.poll(() => told.at(-1)?.[1]).toBe('')
})

test('pages draw several maps at once, and hear only what their user has changed', async () => {
  const heard: string[] = []
  vi.stubGlobal('setLatlong', (place: unknown) => void heard.push(String(place)))
  const call = (name: string, ...given: unknown[]): unknown => onPage<(...given: unknown[]) => unknown>(name)!(...given)
  // The elements are appended only further down: the functions must wait for them, which
  // elementOnPage does for up to two seconds.
  call('initialize', 'a.one', '(48.137, 11.575)')
  call('initialize', 'a.two', '55.676,12.568')
  call('initMap', 'a.popupmap', '(55.676, 12.568,9)~(55.642, 12.08,41)')
  const ids = ['a.one', 'a.two', 'a.popupmap']
  const place = document.createElement('div')
  place.innerHTML = `${ids.map((one) => `<div id="${one}" style="width: 300px; height: 200px"></div>`).join('')}
    <input id="a.popupmap.to0"><input id="a.popupmap.to1"><input id="origin-input">`
  document.body.append(place)
  await expect.poll(() => place.querySelectorAll('.leaflet-tile-pane')).toHaveLength(3)
  const row = document.getElementById('a.popupmap.to1') as HTMLInputElement
  await expect.poll(() => row.value).toMatch(/, Roskilde$/)
  // Drawing the maps and filling in addresses are no changes by the user, so the page has heard
  // nothing yet.
  expect(heard).toEqual([])
  expect(call('getPlaceValue')).toBe('')
  const box = document.getElementById('origin-input') as HTMLInputElement
  await userEvent.fill(box, 'Køge')
  await expect.poll(() => document.querySelector('[role="option"]')?.textContent).toContain('Køge')
  await userEvent.keyboard('{Enter}')
  expect(call('getPlaceValue')).toBe('Køge')
  call('setLatLong')
  // The place is told with its height, 3, which the server has to give first, hence the poll.
  await expect.poll(() => heard).toEqual(['(55.676, 12.568,9)~(55.642, 12.08,41)~(55.458, 12.182,3)'])
  call('removePoint', 0, 'a.popupmap')
  expect(heard.at(-1)).toBe('(55.642, 12.08,41)~(55.458, 12.182,3)')
})
