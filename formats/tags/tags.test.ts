/*
 * Drives the tag field in a browser: a test mounts it with showField, acts by keyboard and
 * pointer, and reads the outcome from the model under `id`. A tag is kept as "type:kind:text", and
 * commas part one from the next. The elements of a tag have ids that end in a name and its
 * position, counted from 0, so "delete0" changes its owner when a tag before it goes. leave()
 * moves the focus out of the field, which is when a word without a comma becomes a tag. The last
 * tests place the markup of the page functions insignia and multiInput as well.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import '../../start/formats.ts'
import '../../kit/theme.css'
import '../../kit/parts.css'
import { cleanMarkup } from '../../kit/texts/markup.ts'
import { onPage } from '../../kit/window.ts'
import { letFail } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField } from '../../tools/showField.ts'
import { writeOptions } from '../../wire/details/formMetadata.ts'

beforeEach(openStartPage)

const id = 'Detail1.1.x'
/**
 * K1 stands first, and a new tag takes the code of the first kind. That is why what is typed below
 * turns up as "type:K1:...".
 */
const kinds = { K1: 'Likes,green', K2: 'Avoids, #b00' }
const column = { format: '[textwithclass]', values: writeOptions(Object.entries(kinds).map(([code, words]) => [words, code])) }
/**
 * The id has dots in it, which a selector would read as class names without the escape.
 */
const part = (within: Element, name: string): HTMLInputElement => within.querySelector(`#${CSS.escape(`${id}.${name}`)}`)!

test('tags are typed, pasted, named anew, given another kind and taken out', async () => {
  const { element, model, leave } = showField(column, 'type:K2:Nuts')
  const value = (): string => model.get(id).value
  part(element, 'input').focus()
  await userEvent.keyboard('Arabica,')
  expect(value()).toBe('type:K2:Nuts,type:K1:Arabica')
  // The whole text is split in one go: the blank before "Nuts" goes, and "Nuts" itself is not
  // added, as there is one already, though of kind K2.
  await userEvent.fill(part(element, 'input'), 'Oat milk, Nuts,<b>')
  expect(value()).toBe('type:K2:Nuts,type:K1:Arabica,type:K1:Oat milk,type:K1:<b>')
  await userEvent.fill(part(element, 'input'), 'Tea')
  // The event is sent by hand while the box is still document.activeElement, as when the window
  // loses the focus. The handler compares the two and leaves "Tea" in the box; with leave() the
  // focus is elsewhere, and the word is added.
  part(element, 'input').dispatchEvent(new FocusEvent('focusout', { bubbles: true })) // another window
  expect(part(element, 'input').value).toBe('Tea')
  leave()
  expect(value()).toMatch(/,type:K1:Tea$/)
  // Adding the tag draws the field again, and that must not pull the focus back from where the
  // user went.
  expect(document.activeElement).toBe(document.querySelector('body > button'))

  await userEvent.selectOptions(part(element, 'select2'), 'K2')
  // A comma would cut the tag in two in the stored value, so it is dropped: "Robus,ta" is kept as
  // "Robusta". Taking out position 0 afterwards moves it from second to first.
  await userEvent.fill(part(element, 'inputspan1'), 'Robus,ta')
  part(element, 'delete0').click()
  expect(value()).toBe('type:K1:Robusta,type:K2:Oat milk,type:K1:<b>,type:K1:Tea')
  expect(element.querySelectorAll('.chip')).toHaveLength(4)
})

test('a tag with a sign that tags can not have stays as it was typed, and is marked until it is mended', async () => {
  // The stored text "8:00" has the forbidden sign already. It is neither changed nor reported: the
  // error below names 10:30 alone, and is empty once that is mended.
  const { element, model, leave } = showField(column, 'type:K2:8:00')
  part(element, 'input').focus()
  await userEvent.keyboard('10:30{Enter}')
  expect([part(element, 'inputspan1').value, model.get(id).error]).toEqual(['10:30', '10:30: No ":" here'])
  await userEvent.fill(part(element, 'inputspan1'), '10.30')
  leave()
  expect([model.get(id).value, model.get(id).error]).toEqual(['type:K2:8:00,type:K1:10.30', ''])
})

test('who taps twice to take a value out loses no other', async () => {
  for (const [format, value] of [
    ['[textwithclass]', 'type:K1:a,type:K1:b'],
    ['[multiInput]', 'a,b'],
    ['[multiInput]', 'a,a'],
  ]) {
    const { element, model } = showField({ ...column, format: format! }, value!)
    // After the first click the next value moves up to where the first one was, so the second
    // click could hit its button. The handler rests the buttons of the field before it takes the
    // value out. With "a,a" exactly one "a" must be left, so removal has to go by position and not
    // by text.
    await userEvent.dblClick(element.querySelector('.deleteButton')!)
    expect(model.get(id).value).toBe(value!.split(',')[1])
  }
})

test.each([
  ['[textwithclass]', 'type:K1:Tea'],
  ['[multiInput]', 'Tea'],
])('who types a value into %s and taps a button below has pressed it, and the value is there', async (format, kept) => {
  const { element, model } = showField({ ...column, format }, '')
  const button = document.querySelector<HTMLElement>('body > button')!
  button.textContent = 'Next'
  // Reads the model at the moment of the press. The word has no comma and is added when the box
  // loses the focus, so this shows that the value is there before the click arrives, and that the
  // click still reaches the button.
  const press = vi.fn(() => model.get(id).value)
  button.onclick = press
  element.querySelector('input')!.focus()
  await userEvent.keyboard('Tea')
  await userEvent.click(button)
  expect(press).toHaveReturnedWith(kept)
  // The new chip may be drawn later than the value is kept, hence the poll.
  await expect.poll(() => element.querySelectorAll('.chip')).toHaveLength(1)
})

test('a tag gets a second word, letter by letter, also right after another one was typed', async () => {
  const { element, model, leave } = showField(column, 'type:K1:Oat')
  part(element, 'input').focus()
  await userEvent.keyboard('Tea')
  // This click takes the focus out of the box, which makes "Tea" a tag and redraws the field
  // around the text that was just clicked. The caret has to stay in "Oat".
  await userEvent.click(part(element, 'inputspan0'))
  await expect.poll(() => element.querySelectorAll('.chip')).toHaveLength(2)
  // With nothing selected, the next key replaces no text.
  expect(String(getSelection())).toBe('')
  // The blank after "Oat" must last until the "m" is typed, so texts can't be trimmed at each
  // letter. The one at the end is gone after leave().
  await userEvent.keyboard('{End} milk ')
  leave()
  expect(model.get(id).value).toBe('type:K1:Oat milk,type:K1:Tea')
})

test('what is no tag, and a kind that no longer exists, stay as they are', async () => {
  // "vegan" has no "type:" and no kind, so it is shown as bare text. OLD is not among the kinds,
  // yet its select must offer it, or the next change would lose it.
  const { element, model } = showField(column, 'vegan,type:OLD:Salt')
  expect(part(element, 'inputspan0').textContent).toBe('vegan')
  expect((part(element, 'select1') as unknown as HTMLSelectElement).selectedOptions[0]!.textContent).toBe('OLD')
  await userEvent.fill(part(element, 'inputspan1'), 'Sea salt')
  expect(model.get(id).value).toBe('vegan,type:OLD:Sea salt')
})

test('kinds that the server keeps in a file are waited for, and asked for again: no tag is added without one', async () => {
  const file = { path: 'SCOPE_DATA/tastes.json' }
  // The first request for the file fails, and the next one, with `after: 1`, gets the kinds.
  await letFail([
    { what: 'status 500', ...file },
    { what: 'text', message: JSON.stringify(kinds), after: 1, ...file },
  ])
  const { element, model, leave } = showField({ format: '[textwithclass]', source: 'tastes' }, 'type:K2:Nuts')
  // Locked while the kinds are on their way and after they failed: a tag that is added then would
  // have no code.
  expect(part(element, 'input').disabled).toBe(true)
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(() => part(element, 'input').disabled).toBe(false)
  part(element, 'input').focus()
  await userEvent.keyboard('Tea')
  leave()
  expect(model.get(id).value).toBe('type:K2:Nuts,type:K1:Tea')
  expect(part(element, 'select0').value).toBe('K2')
})

type Insignia = (value: string, mode: string, title: string, kinds: string) => string

test('a page that places the markup itself gets the same tags; of two fields each keeps its own', async () => {
  const { element, model } = showField(column, 'type:K2:Nuts')
  // Markup that a page places itself reports its changes to the global setFldData, with the title
  // of the field and the whole new value.
  const told = vi.fn()
  vi.stubGlobal('setFldData', told)
  const place = (title: string, value: string): Element => {
    const placed = document.createElement('div')
    placed.append(cleanMarkup(onPage<Insignia>('insignia')!(value, 'E', title, JSON.stringify(kinds))))
    element.before(placed)
    return placed
  }
  const [one, other] = [place('a.one', 'type:K1:a,type:K1:b'), place('a.two', '')]
  // Goes by the end of the id, as the two placed fields differ in its beginning. The names are
  // given with their dot.
  const find = (within: Element, name: string): HTMLInputElement => within.querySelector(`[id$="${name}"]`)!
  find(other!, '.input').focus()
  await userEvent.keyboard('"c" & <d>,')
  expect(told).toHaveBeenLastCalledWith('a.two', 'type:K1:"c" & <d>')
  find(one!, '.delete0').click()
  expect(told).toHaveBeenLastCalledWith('a.one', 'type:K1:b')
  await userEvent.selectOptions(find(one!, '.select0'), 'K2')
  expect(told).toHaveBeenLastCalledWith('a.one', 'type:K2:b')
  await userEvent.fill(find(one!, '.inputspan0'), 'b2')
  find(one!, '.inputspan0').blur()
  expect(told).toHaveBeenLastCalledWith('a.one', 'type:K2:b2')
  // The field that showField mounted has the same kinds but another id, and hears nothing of all
  // this.
  expect(model.get(id).value).toBe('type:K2:Nuts')

  await userEvent.fill(find(other!, '.input'), '10:30')
  find(other!, '.input').blur()
  expect([find(other!, '.input').value, other!.querySelector('[role="alert"]')?.textContent]).toEqual(['10:30', '10:30: No ":" here'])
  await userEvent.fill(find(one!, '.inputspan0'), '8:00')
  find(one!, '.inputspan0').blur()
  expect([find(one!, '.inputspan0').value, one!.querySelector('[role="alert"]')?.textContent]).toEqual(['8:00', '8:00: No ":" here'])
  // Still the value from before: neither "10:30" nor "8:00" was handed to the page, both just stay
  // in view with their alert.
  expect(told).toHaveBeenLastCalledWith('a.one', 'type:K2:b2')
  await userEvent.fill(find(other!, '.input'), '10.30')
  find(other!, '.input').blur()
  expect(told).toHaveBeenLastCalledWith('a.two', 'type:K1:"c" & <d>,type:K1:10.30')
  expect(other!.querySelector('[role="alert"]')).toBeNull()
  vi.unstubAllGlobals()
})

test('several values are shown in capitals and keep their letters; new ones are kept in capitals', async () => {
  const { element, model, leave } = showField({ format: '[multiInput]', textCase: 'upper' }, 'tu,Fr')
  // The capitals are in the drawn text itself, while the model goes on holding "tu,Fr".
  expect([...element.querySelectorAll('.inputSpan')].map((one) => one.textContent)).toEqual(['TU', 'FR'])
  element.querySelector('input')!.focus()
  await userEvent.keyboard('sa')
  leave()
  expect(model.get(id).value).toBe('tu,Fr,SA')

  const placed = document.createElement('div')
  const multiInput = onPage<(value: string, mode: string, title: string, textCase: string) => string>('multiInput')!
  placed.append(cleanMarkup(multiInput('tu,Fr,sa', 'E', id, 'upper')))
  element.before(placed)
  expect(placed.textContent?.replace(/\s/g, '')).toBe('TUFRSA')
  // Found anew for each click, since the first button belongs to another value once one is gone:
  // "tu" goes, then "Fr". What is left is "sa" as it was handed in, not the "SA" that the model
  // held before.
  placed.querySelector<HTMLElement>('.deleteButton')!.click()
  placed.querySelector<HTMLElement>('.deleteButton')!.click()
  expect(model.get(id).value).toBe('sa')
  expect(multiInput('', 'V', id, '')).toBe('')
})
