import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { FormDataModel } from '../../client/objects/record/FormDataModel.ts'
import { offer } from '../../kit/window.ts'
import { enter, type Fault, letFail, startAfresh } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { MapProviderUtil } from './MapProviderUtil.ts'

/**
 * Offered once for all tests, so its calls have to be cleared after each of them.
 */
const renderMap = vi.fn()
offer({ renderMap }, { scriptsOnly: true })

/**
 * Never aborted here: the maps are waited for to the end.
 */
const left = new AbortController()
let model: FormDataModel
beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
  model = new FormDataModel()
  // The row has fields called action and obj_name to clash with the parameters of a request, and
  // an escaped "&" that must arrive as a plain one.
  model.loadDetailXml(
    1,
    '<Root><Detail1 domID="1"><city>Århus &amp; co</city><state>DK</state><action>X</action><obj_name>Y</obj_name></Detail1></Root>',
  )
})
afterEach(() => {
  vi.restoreAllMocks()
  renderMap.mockClear()
})

const sheet: Fault = { what: 'text', path: 'visits_map.xsl', message: '<sheet/>' }
/**
 * The faults must be set before `showMap`, which sends its requests at once. `shown` is returned
 * inside an object because an async function that returned the bare promise would wait for it, and
 * a test has to act while it is pending.
 */
const show = async (...faults: Fault[]) => {
  await letFail(faults)
  const [container, hide] = [document.createElement('div'), vi.fn()]
  const shown = new MapProviderUtil('visits', model).showMap({ mapId: 'A', container, hide, until: left.signal })
  return { container, hide, shown }
}

test('suggestions for a field depend on the others; a field called like a parameter takes nothing away', () => {
  const { searchParams } = new URL(new MapProviderUtil('visits', model).buildAutoCompleteURL('City'), location.href)
  // City is missing, being the field that is asked about, and the row's X and Y give way to the
  // request's own action and object name.
  expect(Object.fromEntries(searchParams)).toEqual({ STATE: 'DK', OBJ_NAME: 'visits', ACTION: 'AUTO_SEARCH_POPHELP', FIELD_NAME: 'City' })
})

test('several sales persons are known from the form; an empty one says nothing', () => {
  // The order matters, for `isOfSeveral` is static: the comma sets it, the empty text leaves it
  // true, "A1" clears it, and the last empty text leaves it false.
  const known = ['A1, B2', '', 'A1', ''].map((people) => {
    model.type('Detail1.1.sales_pers', people)
    new MapProviderUtil('visits', model).getFieldValueMap()
    return MapProviderUtil.isOfSeveral
  })
  expect(known).toEqual([true, true, false, false])
})

test('the page draws what the server answers for the values of the form', async () => {
  const asked = vi.spyOn(globalThis, 'fetch')
  const { container, shown } = await show({ what: 'text', action: 'GET_DATA', message: '{"VISIT_INFO":[]}' }, sheet)
  await shown
  expect(renderMap.mock.calls).toEqual([['A', '{"VISIT_INFO":[]}', '<sheet/>']])
  expect(container.querySelector('#map_canvas_A')?.className).toBe('mapHTML')
  // The style sheet is fetched too, so the request for the data is picked out by its action.
  const address = asked.mock.calls.map(([url]) => String(url)).find((url) => url.includes('GET_DATA'))
  // Here the fields carry the prefix "Detail1.1.", so the row's action X stands beside the
  // request's GET_DATA.
  expect(Object.fromEntries(new URL(address!, location.href).searchParams)).toMatchObject({
    action: 'GET_DATA',
    obj_name: 'visits',
    provider_type: 'MAP',
    'Detail1.1.city': 'Århus & co',
    'Detail1.1.action': 'X',
  })
  // Nobody misses a map because its marks have nothing to say.
  await (await show({ what: 'text', action: 'GET_DATA', message: '{"VISIT_INFO":[]}' }, { what: 'status 500', path: 'visits_map.xsl' }))
    .shown
  expect(renderMap.mock.lastCall).toEqual(['A', '{"VISIT_INFO":[]}', ''])
})

// "FALSE" in any case and a blank answer mean that there is nothing to show, which is no failure;
// only the server's error is told to the user.
test.each([
  { message: 'FALSE', told: 0 },
  { message: ' ', told: 0 },
  {
    message:
      '<Root><Errors><error id="1" type="E"><message>No</message><description>The map is closed.</description></error></Errors></Root>',
    told: 1,
  },
])('nothing is drawn for "$message"', async ({ message, told }) => {
  const { hide, shown } = await show({ what: 'text', action: 'GET_DATA', message }, sheet)
  // `hide` comes before the alert, and `showMap` waits for the alert. Awaiting `shown` before the
  // button is clicked would never end.
  await expect.poll(() => hide.mock.calls.length).toBe(1)
  const alert = page.getByRole('alertdialog')
  await expect.poll(() => alert.elements().length).toBe(told)
  if (told) await alert.getByRole('button').click()
  await shown
  expect(renderMap).not.toHaveBeenCalled()
})
