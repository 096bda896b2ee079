/*
 * Tests the two health formats as fields of the client, and through the functions `setValue` and
 * `getValue` for pages that place the markup themselves. `showField` gives the drawn element, the
 * model with its value, and `told`, the list of changes as pairs of old and new value. Inputs are
 * found by their ids, and the value is compared as JSON text, so the order of its members counts
 * too.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import '../../start/formats.ts'
import { cleanMarkup } from '../../kit/texts/markup.ts'
import { onPage } from '../../kit/window.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField } from '../../tools/showField.ts'

beforeEach(openStartPage)

/**
 * What is given in `more` comes last, so it can add members or replace the usual ones.
 */
const measured = (Label: string, Value: unknown, more = {}) => ({ Type: 'B', Label, Value, Unit: 'mmHg', ...more })
const health = { format: '[healthrecord]' }
const schedule = { format: 'prescription_data' }
/**
 * The ids hold quotes, blanks, dots and colons, which mean something in a selector unless they are
 * escaped.
 */
const find = (within: Element, id: string): HTMLInputElement => within.querySelector(`#${CSS.escape(id)}`)!

/**
 * Setting a value from a script fires no event. The one sent here must bubble, because the
 * listener sits on the element around the inputs.
 */
function enter(input: HTMLInputElement, value: string): void {
  input.focus()
  input.value = value
  input.dispatchEvent(new InputEvent('input', { bubbles: true }))
}

test('a measurement is told once the field is left, with quotes as typed; one that was only looked at is not told', () => {
  const before = JSON.stringify([measured('Upper "arm"', 128, { by: 'nurse' }), measured("Child's", '')])
  const { element, model, told, leave } = showField(health, before)
  find(element, "Child's.value").focus()
  leave()
  // The value is still the very text that was given, with the number 128 and the member `by`:
  // looking at it writes nothing anew.
  expect([told, model.get('Detail1.1.x').value]).toEqual([[], before])
  enter(find(element, 'Upper "arm".value'), '13"5\'')
  enter(find(element, "Child's.value"), '<b>')
  // While somebody types nothing is told, and the keyboard stays decimal although the text is no
  // number any more.
  expect([told, find(element, 'Upper "arm".value').inputMode]).toEqual([[], 'decimal'])
  leave()
  // Both changes are told together as one pair. The new text has only the four known members, so
  // `by` is gone.
  expect(told).toEqual([[before, JSON.stringify([measured('Upper "arm"', '13"5\''), measured("Child's", '<b>')])]])
})

// Groups and double names can be read as JSON but not changed by name; the other values don't have
// the form that their format needs.
test.each([
  ['groups', health, JSON.stringify([[measured('Pulse', 68)], [measured('Weight', 80)]])],
  ['no JSON', health, 'Pulse 68'],
  ['two of one name', health, JSON.stringify([measured('Pulse', 68), measured('Pulse', 70)])],
  ['half a measurement', health, '[{"Label":"Pulse"}]'],
  ['no schedule', schedule, '{"Perscription":"three times"}'],
])('%s can only be looked at', (_, column, value) => {
  const { element, model } = showField(column, value)
  const inputs = [...element.querySelectorAll<HTMLInputElement>('input:not([type="hidden"]), textarea')]
  // `every` is true for an empty list, so there must be at least one input.
  expect(inputs.length).toBeGreaterThan(0)
  expect(inputs.every(({ readOnly }) => readOnly)).toBe(true)
  expect(model.get('Detail1.1.x').value).toBe(value)
})

/**
 * Replacing a member by spreading keeps its place, so the text has the same order whatever is
 * given. The others are added as they are, without the defaults.
 */
const written = (more: Record<string, string>, ...others: unknown[]): string => {
  const nothing = { Time: '', MB: '0', MA: '0', NB: '0', NA: '0', EB: '0', EA: '0', Meal_Def: '0', Notes: '' }
  return JSON.stringify({ Perscription: [{ ...nothing, ...more }, ...others] })
}

test('a schedule begins empty; its doses follow the meal, and a number of days that has no button stays', () => {
  const { element, model } = showField(schedule, '')
  const value = (): string => model.get('Detail1.1.x').value
  find(element, 'Morning.value').click()
  expect(value()).toBe(written({ MB: '1' }))
  find(element, 'mealdef.value').click()
  // With the meal switched over, the dose moves from MB to MA.
  expect(value()).toBe(written({ MA: '1', Meal_Def: '1' }))
  model.take([['Detail1.1.x', { value: written({ Time: '10', EB: '1', EA: '1', NB: 'x' }, { Notes: 'second' }) }]])
  enter(find(element, 'Notes:.value'), 'not with "strong" coffee, it\'s -->')
  const notes = 'not with "strong" coffee, it\'s -->'
  // One change puts the first entry in order: EA goes back to 0 beside EB, and the unreadable NB
  // becomes 0. The 10 days and the second entry stay.
  expect(value()).toBe(written({ Time: '10', EB: '1', Notes: notes }, { Notes: 'second' }))
  find(element, 'For Next (In Days):.7').click()
  expect(value()).toBe(written({ Time: '7', EB: '1', Notes: notes }, { Notes: 'second' }))
})

type SetValue = (value: string, mode: string, format: string) => string

test('a page that places the markup itself gets the same schedule, change by change', () => {
  const before = written({ Time: '10', Notes: 'a --> b' }, { Notes: 'second' })
  const { element, model } = showField(schedule, before)
  const placed = document.createElement('div')
  placed.setAttribute('divTitle', 'Detail1.1.x')
  placed.append(cleanMarkup(onPage<SetValue>('setValue')!(before, 'E', 'prescription')))
  element.before(placed)
  find(placed, 'Noon.value').click()
  // The second tap must build on the value after the first, so that NB and EB are both 1 in the
  // end.
  find(placed, 'Evening.value').click()
  expect(model.get('Detail1.1.x').value).toBe(written({ Time: '10', NB: '1', EB: '1', Notes: 'a --> b' }, { Notes: 'second' }))
  find(placed, 'For Next (In Days):.3').click()
  expect(placed.querySelector('[buttonval="1"]')?.textContent).toBe('3')
  const notes = find(placed, 'Notes:.value')
  notes.value = '"'
  notes.dispatchEvent(new Event('change'))
  expect(model.get('Detail1.1.x').value).toBe(written({ Time: '3', NB: '1', EB: '1', Notes: '"' }, { Notes: 'second' }))
})

test('an input that is not in the markup changes nothing', () => {
  const setHtml = vi.fn()
  vi.stubGlobal('setHtml', setHtml)
  const markup = onPage<SetValue>('setValue')!(JSON.stringify([measured('Pulse', 68)]), 'E', 'healthrecord')
  // The record knows only "Pulse". The error names the id that wasn't found, and `setHtml` must
  // not have been called by then.
  expect(() => onPage<(...given: string[]) => string>('getValue')!(markup, '70', 'Weight.value', 'healthrecord')).toThrow('Weight.value')
  expect(setHtml).not.toHaveBeenCalled()
  vi.unstubAllGlobals()
})
