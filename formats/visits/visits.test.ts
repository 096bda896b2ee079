/*
 * Checks the visits from their JSON to the windows on the map. The first test calls the reading
 * and writing functions directly; the others go through the page function renderMap with a small
 * style sheet, then tap pins and look at what is shown. Each of those replaces the body with map
 * elements of its own, whose ids must be "map_canvas_" and the first argument of renderMap.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../start/formats.ts'
import { onPage } from '../../kit/window.ts'
import { letFail } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { readVisits, writeVisit } from './visitData.ts'

beforeEach(openStartPage)

const visit = (geo_position: string, more = {}) => ({
  geo_position,
  marker_color: 'pinColor7',
  details: [{ markerInfoXml: '<a>A &amp; B</a>' }],
  ...more,
})

test('visits come as a list or by their numbers; one without a position has no pin', () => {
  const json = JSON.stringify({
    VISIT_INFO: {
      0: visit('55.6, 12.5, 24'),
      1: visit('nowhere'),
      2: visit('91,0'),
      3: visit('56,10', { marker_color: 'red', disp_locality: 'yes' }),
    },
    LAST_GEO_POS_INFO: [{ last_geo_pos: '' }, { last_geo_pos: '55.7,12.6,3.5' }],
  })
  const { visits, placeless, lastPlaces } = readVisits(json)
  // "nowhere" is no position, and 91 is beyond the highest latitude of 90.
  expect(placeless).toBe(2)
  // "red" doesn't match "pinColor" with digits, so that pin has an empty label.
  expect(visits.map(({ place, label, hasLocality }) => [place.lat, label, hasLocality])).toEqual([
    [55.6, '7', false],
    [56, '', true],
  ])
  // The empty position is left out without being counted, and the third number of the other is not
  // kept.
  expect(lastPlaces).toEqual([{ lat: 55.7, lon: 12.6 }])
  expect(writeVisit(visits[1]!, 'Torvet <1>')).toBe(
    '<Root><a>A &amp; B</a><visit_location><label>Visited Locality : </label><value>Torvet &lt;1&gt;</value></visit_location></Root>',
  )
  // Valid JSON that is no object counts as no visits instead of failing.
  expect(readVisits('false')).toEqual({ visits: [], placeless: 0, lastPlaces: [] })
})

/**
 * The onclick is there to be taken out: the markup passes through cleanMarkup before it is shown.
 */
const sheet = (word: string, more = ''): string =>
  `<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform"><xsl:template match="/Root"><p onclick="alert(1)">${word} <xsl:value-of select="a"/></p>${more}</xsl:template></xsl:stylesheet>`

test('each of two maps draws its windows by its own style sheet, and a tap beside the pins closes them', async () => {
  document.body.innerHTML = ['one', 'two'].map((id) => `<div id="map_canvas_${id}" style="height:300px"></div>`).join('')
  const renderMap = onPage<(id: string, data: string, sheet: string) => void>('renderMap')!
  // Of a visit whose address nobody says, all else is told.
  await letFail({ what: 'no answer', path: 'maps/address' })
  const data = JSON.stringify({ VISIT_INFO: [visit('55.6,12.5', { disp_locality: 'yes' })] })
  for (const id of ['one', 'two']) renderMap(id, data, sheet(id))
  await expect.poll(() => document.querySelectorAll('.mapPin').length).toBe(2)
  // Both are tapped at once. Each map has its own #wanted, so neither tap cancels the other.
  for (const pin of document.querySelectorAll<HTMLElement>('.mapPin')) pin.click()
  // Longer than the 2000 ms for which a tap waits for the address, which never comes here.
  for (const words of ['one A & B', 'two A & B']) await expect.element(page.getByText(words), { timeout: 5000 }).toBeVisible()
  expect(document.querySelector('[onclick]')).toBeNull()
  document.querySelector<HTMLElement>('#map_canvas_one .iw-title-closeiw')!.click()
  expect([...document.querySelectorAll('.mapWindow')].map((one) => one.textContent?.trim())).toEqual(['two A & B'])
})

test('the window of a place tells all visits there, and the map how many have no place', async () => {
  document.body.innerHTML = '<div id="map_canvas_all" style="height:600px"></div>'
  const named = (name: string) => ({ details: [{ markerInfoXml: `<a>${name}</a>` }] })
  // The first and the last differ by 0.00001 degrees and share a pin. The middle one has no
  // position and is only counted in the note.
  const visits = [visit('55.6,12.5', named('Ada')), visit(''), visit('55.60001, 12.50', named('Bea'))]
  onPage<(id: string, data: string, sheet: string) => void>('renderMap')!('all', JSON.stringify({ VISIT_INFO: visits }), sheet('Saw'))
  // Both visits have the label 7, and the name lists one number for each of them.
  const pin = page.getByRole('button', { name: 'Visits 7, 7' })
  await expect.element(pin).toBeVisible()
  // The map may still be finding its size, and the pin slip from under the pointer.
  ;(pin.element() as HTMLElement).click()
  for (const words of ['Saw Ada', 'Saw Bea', '1 has no position.']) await expect.element(page.getByText(words)).toBeVisible()
})

// The two heights lie on either side of the 140 pixels from which a text counts as long.
test.each([
  ['short', 60, 'none'],
  ['long', 200, 'block'],
])(
  'a window that can be closed by its own markup has no second "x", and fades only where its text is long: %s',
  async (_, height, display) => {
    document.body.innerHTML = '<div id="map_canvas_own" style="height:600px"></div>'
    // Has the three class names that VisitMap looks for: the closing sign, the text and the fade.
    const own = `<div><b class="iw-title-closeiw">×</b></div><p class="iw-content" style="height:${height}px">Text</p><div class="iw-bottom-gradient">.</div>`
    onPage<(id: string, data: string, sheet: string) => void>('renderMap')!(
      'own',
      JSON.stringify({ VISIT_INFO: [visit('55.6,12.5')] }),
      sheet('own', own),
    )
    const find = <Found extends HTMLElement>(selector: string) => document.querySelector<Found>(selector)
    await expect.poll(() => find('.mapPin')).not.toBeNull()
    find('.mapPin')!.click()
    await expect.poll(() => find('.mapWindow')).not.toBeNull()
    // The sign from the markup is the one that counts; the map's own button has the same class and
    // would make it two.
    expect(document.querySelectorAll('.iw-title-closeiw').length).toBe(1)
    expect(getComputedStyle(find('.iw-bottom-gradient')!).display).toBe(display)
    // The sign has no handler in the markup: the map adds one, and the window goes at once.
    find('.iw-title-closeiw')!.click()
    expect(find('.mapWindow')).toBeNull()
  },
)
