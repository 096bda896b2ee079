/*
 * Draws forms in a browser page and checks which fields are there, which boxes stand open and how
 * many columns fit. A layout is written and parsed by layoutOf, turned into descriptors and drawn
 * by draw, which puts the form in place of the one before. The model is shared by all tests, so
 * what one test sets in it is still there for the next. The signal is new for each test, and ends
 * what the forms of the last one were watching.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { type FormMetadata, parseTokenizedString, writeMetadata } from '../../../wire/details/formMetadata.ts'
import { session } from '../../core/session.ts'
import type { Settings } from '../../core/settings.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { FormDataModel } from '../../objects/record/FormDataModel.ts'
import { describeFields } from '../describeFields.ts'
import { bringOut, drawFreeForm } from './drawFreeForm.ts'

let leave: AbortController
const model = new FormDataModel()

/** The named fields, and boxes with theirs. A number tells boxes of one caption apart. */
const layoutOf = (names: string[], boxes: Record<string, string> = {}): FormMetadata =>
  parseTokenizedString(
    writeMetadata({
      ColumnObject: names.map((name) => ({ name, visible: name === 'secret' ? '0' : '1' })),
      TextObject: names.map((name) => ({ name: `${name}_t`, text: name })),
      GroupBox: Object.keys(boxes).map((name) => ({ name, text: name.replace(/\d$/, '') })),
      group: Object.entries(boxes).map(([name, columns]) => ({ name, columns })),
    }),
  )

/**
 * Form number 1 and id '1' give the fields ids such as Detail1.1.f150, under which the tests look
 * for them and set their values.
 */
function draw(layout: FormMetadata, isWhole = false): HTMLElement {
  const fields = describeFields(layout, new ObjDetails('order'), 1, '1')
  const form = drawFreeForm({ layout, fields, context: { model, isViewed: false, changed() {}, until: leave.signal }, isWhole })
  document.body.replaceChildren(form)
  return form
}
/**
 * Counts only what has been drawn so far. Fields still to come are not there, and hidden ones are
 * plain inputs without this class.
 */
const fieldsIn = (form: Element): number => form.querySelectorAll('.field').length
const numbered = (count: number): string[] => Array.from({ length: count }, (_, index) => `f${index + 1}`)

beforeEach(() => {
  leave = new AbortController()
})
// The test of the columns changes the size of the window, so the size of a phone is set again
// here.
afterEach(async () => {
  leave.abort()
  await page.viewport(390, 844)
})

test('a long form begins with its first fields; the others come to whoever scrolls, and one that is looked for comes at once', async () => {
  const form = draw(layoutOf(numbered(300)))
  expect(fieldsIn(form)).toBeLessThan(50)
  const height = form.offsetHeight
  // 30 fields are there at first, so 120 more are drawn in one go, up to f150 and not beyond.
  expect(bringOut(form, 'Detail1.1.f150')?.checkVisibility()).toBe(true)
  expect(fieldsIn(form)).toBe(150)
  window.scrollTo(0, height)
  // The remaining 150 come in steps of 20, which makes eight steps, the last with ten fields.
  await vi.waitFor(() => expect(fieldsIn(form)).toBe(300), 5000)
  expect(Math.abs(form.offsetHeight - height)).toBeLessThan(0.05 * height) // nothing jumps
})

test('where nothing is to be seen above it, the first box leads the form, and what is hidden takes no room', () => {
  model.take([['Detail1.1.no', { visible: false }]])
  // While "no" is hidden, its section doesn't count as seen, so Delivery still leads the form and
  // opens. Showing the field afterwards changes nothing about the boxes, as this is decided while
  // drawing.
  const form = draw(layoutOf(['no', 'date', 'list'], { Delivery: 'date', Terms: 'list' }))
  model.take([['Detail1.1.no', { visible: true }]])
  // The first child is the ruler that followWidth puts in front; the section with "no" comes
  // second.
  const [, above] = form.children
  expect([...form.querySelectorAll('.groupBox')].map((box) => box.matches('.open'))).toEqual([true, false])
  expect(above!.checkVisibility()).toBe(true)
  model.take([['Detail1.1.no', { visible: false }]])
  expect(above!.checkVisibility()).toBe(false)
  // Later tests draw "no" from the same model and expect to see it.
  model.take([['Detail1.1.no', { visible: true }]])
})

// Looked up by name in a plain object, "constructor" would find an inherited function where
// nothing is meant.
test('a column may be called like what every object has', () => {
  expect(fieldsIn(draw(layoutOf(['constructor', 'city'])))).toBe(2)
})

test('boxes stand where their first field would; only one that leads the form is open, until a field in another is looked for', () => {
  const boxes = { Delivery: 'date,way', Terms: 'list' }
  const order = (): string[] => [...document.querySelectorAll('.groupBxHeaderLbl, label')].map(({ textContent }) => textContent!.trim())
  const isOpen = (name: string) => page.getByRole('button', { name }).element().ariaExpanded

  draw(layoutOf(['no', 'date', 'city', 'way', 'secret', 'list'], boxes))
  expect([isOpen('Delivery'), isOpen('Terms')]).toEqual(['false', 'false'])
  // "way" lies in Delivery although it comes after "city", so it opens no second box. Labels
  // within closed boxes are not drawn yet, and "secret" is a hidden field without a label.
  expect(order()).toEqual(['no', 'Delivery', 'city', 'Terms'])

  const layout = layoutOf(['date', 'way', 'list', 'city'], boxes)
  const form = draw(layout)
  expect(order()).toEqual(['Delivery', 'date', 'way', 'Terms', 'city'])
  expect([isOpen('Delivery'), isOpen('Terms')]).toEqual(['true', 'false'])
  expect(bringOut(form, 'Detail1.1.list')?.checkVisibility()).toBe(true)
  // The state of the boxes is kept by the layout object. With a new one of the same content, Terms
  // would be closed again.
  draw(layout) // again, for another row
  expect([isOpen('Delivery'), isOpen('Terms')]).toEqual(['true', 'true'])

  // Both boxes get the caption "Terms", as layoutOf takes the digit off. They stay two because
  // fields are assigned by the name of the box.
  draw(layoutOf(['list', 'way'], { Terms1: 'list', Terms2: 'way' }))
  expect(order()).toEqual(['Terms', 'list', 'Terms'])
})

test('a map of the page that fails takes no form along', () => {
  const refreshMap = vi.fn(() => {
    throw new Error('no map')
  })
  vi.stubGlobal('refreshMap', refreshMap)
  // Delivery leads the form and so opens at once; a closed box would not call refreshMap at all.
  draw(layoutOf(['date'], { Delivery: 'date' }))
  vi.unstubAllGlobals()
  expect(refreshMap).toHaveBeenCalled()
  expect(page.getByRole('textbox', { name: 'date' }).element()).toBeVisible()
})

test('who holds the header of a box does with all boxes what a tap does with one; a browser asks', async () => {
  session.page = { callerInterface: 'MOBILE' } as Settings
  draw(layoutOf(['date', 'list'], { Delivery: 'date', Terms: 'list' }))
  const [delivery, terms] = ['Delivery', 'Terms'].map((name) => page.getByRole('button', { name }))
  const isOpen = () => [delivery, terms].map((box) => box!.element().ariaExpanded)
  const hold = () => delivery!.element().dispatchEvent(new MouseEvent('contextmenu'))
  // Delivery is open and Terms is closed. The held box decides for both, so the first hold closes
  // them and the second opens them.
  hold()
  expect(isOpen()).toEqual(['false', 'false'])
  hold()
  expect(isOpen()).toEqual(['true', 'true'])

  session.page.callerInterface = 'BROWSER'
  hold()
  // Without "exact", longer entries that contain this word would match as well.
  await page.getByRole('button', { name: 'Collapse', exact: true }).click()
  expect(isOpen()).toEqual(['false', 'true'])
})

test.each([
  [639, 1],
  [640, 2],
  [1023, 2],
  [1024, 3],
])('in a form of %i px %i names stand side by side', async (width, count) => {
  await page.viewport(width, 800)
  // A margin would take its part of the width, and the form would miss the limits of 640 and 1024
  // pixels.
  document.body.style.margin = '0'
  // Three fields stand above the box and three within it, enough to fill a row of three columns in
  // each list.
  const form = draw(layoutOf(['a', 'b', 'c', 'd', 'e', 'f'], { Box: 'd,e,f' }))
  bringOut(form, 'Detail1.1.f')
  // The observer reports the width only after layout, so the columns may change a moment after the
  // form is drawn.
  await vi.waitFor(() => {
    for (const list of form.querySelectorAll('.fields')) {
      const tops = [...list.children].map((one) => one.getBoundingClientRect().top)
      expect(tops.filter((top) => top === tops[0])).toHaveLength(count)
    }
  })
})

test('hidden values can be read and changed by scripts of the page; where they reckon with a form, all of it is there', () => {
  model.setFieldValue('Detail1.1.secret', 'S1')
  draw(layoutOf(['no', 'secret']))
  const hidden = document.getElementById('Detail1.1.secret') as HTMLInputElement
  expect([hidden.value, hidden.checkVisibility()]).toEqual(['S1', false])
  model.setFieldValue('Detail1.1.secret', 'S2')
  expect(hidden.value).toBe('S2')
  hidden.value = 'S3'
  // Setting the value from a script fires no event, so the script has to send one for the model to
  // hear of it.
  hidden.dispatchEvent(new Event('input', { bubbles: true }))
  expect(model.get('Detail1.1.secret').value).toBe('S3')
  // "no" leads the form and Price is closed, so without isWhole only one field would be drawn.
  expect(fieldsIn(draw(layoutOf(['no', 'rate'], { Price: 'rate' }), true))).toBe(2)
})
