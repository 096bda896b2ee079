/*
 * Turns switches both in a field and in markup that a page has placed, and checks what the field
 * is told. Each entry of `told` pairs the value before with the new one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import '../../start/formats.ts'
import { cleanMarkup } from '../../kit/texts/markup.ts'
import { onPage } from '../../kit/window.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField } from '../../tools/showField.ts'

beforeEach(openStartPage)

const box = (within: Element): HTMLInputElement => within.querySelector('input')!

// "later" is neither Y nor N: it is drawn as off, yet stays the value until the click makes it Y.
test.each(['[On/Off]', 'toggle'])('a switch %s keeps Y or N, and what is neither stays until it is turned', (format) => {
  const { element, told, model } = showField({ format }, 'later')
  expect(box(element).checked).toBe(false)
  element.querySelector<HTMLElement>('label[for]')!.click()
  expect(told).toEqual([['later', 'Y']])
  model.take([['Detail1.1.x', { protect: true }]])
  box(element).click()
  expect(model.get('Detail1.1.x').value).toBe('Y')
})

type Draw = (name: string, value: string, mode: string, colour?: string) => void

test('the markup of a switch works wherever a page puts it, also beside one whose name ends alike', () => {
  const { element, told, model } = showField({ format: '[On/Off]' }, 'N')
  const placed = document.createElement('table')
  element.before(placed)
  const place = vi.fn((markup: string) => placed.append(cleanMarkup(`<table><tr>${markup}</tr></table>`)))
  vi.stubGlobal('setHtmlData', place)
  // Both boxes get the id "x.value", as this look keeps just the last part of the name. The one of
  // Detail2.7.x stands first, so a search by id alone would find the wrong box; the title decides.
  for (const name of ['Detail2.7.x', 'Detail1.1.x']) onPage<Draw>('initializeToggleOnOff')!(name, 'N', 'E', 'slider-orange')
  onPage<Draw>('initializeToggle')!('Detail1.1.x', 'Y', 'V')
  vi.unstubAllGlobals()
  const [other, same, viewed] = placed.querySelectorAll('input')
  other!.click()
  expect(told).toEqual([])
  same!.click()
  expect(told).toEqual([['N', 'Y']])
  expect(box(element).checked).toBe(true)
  expect([viewed!.id, viewed!.checked, viewed!.disabled, viewed!.title]).toEqual(['Detail1.1.x.value', true, true, ''])
  expect(place.mock.calls[1]![0]).toMatch(/^<td[^>]*><label class="switchOnOff".*class="sliderOnOff sliderOnOff-orange round"/s)
  model.take([['Detail1.1.x', { protect: true }]])
  // This would turn the switch off, but the field is protected by now and keeps its Y.
  same!.click()
  expect(model.get('Detail1.1.x').value).toBe('Y')
})
