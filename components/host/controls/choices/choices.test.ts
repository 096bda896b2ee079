/*
 * Draws check boxes, radio buttons, selects and a toggle into one `main` element and checks them
 * through the native elements that appear there. `draw` renders a template and waits until the
 * components have updated, `tell` notes the events it hears in `told`, and the hook after each
 * test empties both page and list.
 */
import { html, render, type TemplateResult } from 'lit'
import { afterEach, expect, test } from 'vitest'
import { FieldRecord } from '../FieldRecord.ts'
import type { QVCheckboxComponent } from './QVCheckboxComponent.ts'
import type { QVOption } from './QVOption.ts'
import './QVCheckboxComponent.ts'
import './QVRadioGroupComponent.ts'
import './QVSelectComponent.ts'
import '../QVToggleButtonComponent.ts'

const page = document.body.appendChild(document.createElement('main'))
const told: unknown[] = []
const tell = ({ type, detail }: Event & { detail?: unknown }): void => void told.push([type, detail])
/**
 * A timer runs after the waiting promise callbacks, and so after the updates that Lit has queued
 * there.
 */
const settled = (): Promise<unknown> => new Promise((resolve) => setTimeout(resolve))
const draw = async (template: TemplateResult): Promise<void> => {
  render(template, page)
  await settled()
}
const inputs = (): HTMLInputElement[] => [...page.querySelectorAll('input')]

afterEach(() => {
  render(null, page)
  told.length = 0
})

// The position is compared exactly. `Before` is neither of the two words, so the plain design
// draws nothing, while UX3 puts the words behind the box.
test.each([
  ['UX1', 'before', 'All[box]'],
  ['UX1', 'after', '[box]All'],
  ['UX1', 'Before', ''],
  ['UX3', 'Before', '[box]All'],
])('a check box in design %s with its words %s', async (design, position, drawn) => {
  await draw(html`<qv-checkbox uxDesign=${design} qvLabelPosition=${position}>All</qv-checkbox>`)
  // An input adds nothing to `textContent`, so a marker takes its place and shows on which side of
  // the words it stood.
  for (const input of inputs()) input.replaceWith('[box]')
  expect(page.textContent!.replace(/\s/g, '')).toBe(drawn)
})

test('a partly ticked box becomes ticked at a tap, then empty; its owner and its form hear of both', async () => {
  const model = new FieldRecord(false)
  await draw(html`<qv-checkbox qvIndeterminate .model=${model} @qvChange=${tell} @change=${tell}>All</qv-checkbox>`)
  const box = page.querySelector('qv-checkbox') as QVCheckboxComponent
  const [input] = inputs()
  expect([input!.indeterminate, input!.checked]).toEqual([true, false])
  page.querySelector('label')!.click()
  await settled()
  expect([box.qvIndeterminate, box.qvChecked, model.value]).toEqual([false, true, true])
  page.querySelector('label')!.click()
  // There is no wait after the second tap: event and model have to be right as soon as the click
  // returns. `change` is noted in the same list, so one that got through would show as an extra
  // entry.
  expect([told, model.value]).toEqual([[true, false].map((checked) => ['qvChange', { checked }]), false])
  // Now the other way round: a value set in the model has to reach the drawn box.
  model.setValue(true)
  await settled()
  expect(input!.checked).toBe(true)
})

// Both ways to tie radio buttons together go through the same steps: a name of their own, or no
// name but a group around them that starts at "1".
test.each([
  ['of one name', (buttons: TemplateResult[]) => html`${buttons}`, 'week'],
  ['of one group', (buttons: TemplateResult[]) => html`<qv-radio-group value="1">${buttons}</qv-radio-group>`, undefined],
])('of the radio buttons %s one is chosen, also after they are drawn anew', async (_, around, name) => {
  const button = (value: string): TemplateResult =>
    html`<qv-radio-button .name=${name} qvValue=${value} ?qvChecked=${value === '1'} @change=${tell}>${value}</qv-radio-button>`
  await draw(around(['1', '2', '3'].map(button)))
  expect(inputs().map(({ checked }) => checked)).toEqual([true, false, false])
  page.querySelectorAll('label')[1]!.click()
  // A redraw would bring the first tick back if the new choice were held in the drawn inputs
  // alone.
  for (const one of page.querySelectorAll<QVCheckboxComponent>('qv-radio-button')) one.requestUpdate()
  await settled()
  expect(inputs().map(({ checked }) => checked)).toEqual([false, true, false])
  expect(told).toEqual([['change', '2']])
})

test.each(['UX1', 'UX3'])('a select in design %s offers what stands inside it, and tells the value that was chosen', async (design) => {
  const offer = (last: string): TemplateResult =>
    html`<qv-select uxDesign=${design} .qvValue=${2} @valueChange=${tell}>
      <qv-option .qvValue=${1}>
        One
      </qv-option>
      <qv-option .qvValue=${2}>${last}</qv-option>
      <qv-option .qvValue=${3} disabled>Three</qv-option>
    </qv-select>`
  await draw(offer('Two'))
  // The second drawing changes just the words of one option. The native select has to follow, and
  // value 2 has to stay chosen at index 1.
  await draw(offer('Both'))
  const select = page.querySelector('select')!
  expect([...select.options].map(({ text, disabled }) => [text, disabled])).toEqual([
    ['One', false],
    ['Both', false],
    ['Three', true],
  ])
  expect(select.selectedIndex).toBe(1)
  // Setting the index from a script fires no event, so the `change` of a real choice is sent by
  // hand.
  select.selectedIndex = 0
  select.dispatchEvent(new Event('change', { bubbles: true }))
  await settled()
  // The value told is the number 1 as the page gave it, and the redraw afterwards must not move
  // the choice.
  expect([told, select.selectedIndex]).toEqual([[['valueChange', 1]], 0])
  // The count in the ids runs on from test to test, so their form and their being different are
  // checked, not the numbers.
  const ids = [...page.querySelectorAll<QVOption>('qv-option')].map(({ qvId }) => qvId)
  expect([new Set(ids).size, ids.every((id) => /^qv-option-\d+$/.test(id))]).toEqual([3, true])
})

test('a toggle turns with each tap, whatever its page makes of it', async () => {
  await draw(html`<qv-toggle-button @qvChange=${tell}>Cooled</qv-toggle-button>`)
  const state = (): string | null => page.querySelector('button')!.getAttribute('aria-pressed')
  // Kept to see that the icon itself changes with the tap, not just the pressed state.
  const before = page.querySelector('svg')!.innerHTML
  page.querySelector('button')!.click()
  await settled()
  expect([state(), page.querySelector('svg')!.innerHTML === before, told]).toEqual(['true', false, [['qvChange', { checked: true }]]])
})
