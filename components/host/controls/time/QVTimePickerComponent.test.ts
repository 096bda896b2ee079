/*
 * Checks the time picker with its own boxes for hour and minute: typing, stepping with the arrows,
 * the fault of a missing hour, and the clock. `draw` sets the boxes up with a starting value; the
 * tests then use keys or clicks and read the resulting time.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { QVTimePickerComponent } from './QVTimePickerComponent.ts'

async function draw(value = ''): Promise<QVTimePickerComponent> {
  const picker = Object.assign(new QVTimePickerComponent(), { isCustomTimePicker: true, qvValue: value })
  document.body.replaceChildren(picker)
  await picker.updateComplete
  return picker
}

// "0830" moves on to the minute by itself after "08". In "a2x9" the letters are refused and 29 is
// no hour, so 9 remains; with no minute yet, there is no time. Stepping the minute past 59 leaves
// the hour alone: 23:59 becomes 23:00.
test.each([
  ['', '{Tab}0830', '08:30'],
  ['', '{Tab}9{Tab}', '09:00'],
  ['', '{Tab}a2x9', ''],
  ['23:59', '{Tab}{ArrowUp}', '00:59'],
  ['23:59', '{Tab}{Tab}{ArrowUp}', '23:00'],
  ['00:09', '{Tab}{ArrowDown}{Tab}{ArrowUp}', '23:10'],
  ['08:30', '{Tab}{Backspace}', ''],
])('%s and the keys %s give %s', async (value, keys, expected) => {
  const picker = await draw(value)
  await userEvent.keyboard(keys)
  expect(picker.model.value).toBe(expected)
})

test('a minute without its hour is a fault, once the field is left', async () => {
  const picker = await draw()
  await userEvent.keyboard('{Tab}{Tab}30')
  expect(picker.isFaulty).toBe(false)
  // This Tab goes to the clock button, outside the two boxes, and so counts as leaving.
  await userEvent.tab()
  expect([picker.isFaulty, picker.model.value]).toEqual([true, ''])
})

test.each([
  ['', '12:00 AM'],
  ['00:05', '12:05 AM'],
  ['09:30', '9:30 AM'],
  ['12:00', '12:00 PM'],
  ['15:00', '3:00 PM'],
])('%s is %s on the clock, which gives an hour, a minute and a half of the day', async (value, shown) => {
  const picker = await draw(value)
  await page.getByRole('button', { name: 'Clock' }).click()
  const clock = page.getByRole('dialog')
  const half = clock.getByRole('tab', { selected: true }).element().textContent
  expect(
    `${clock
      .element()
      .querySelector('.now')!
      .textContent!.replace(/AM|PM|\s/g, '')} ${half}`,
  ).toBe(shown)
  // 12 with PM is hour 12, not 24, so each start must end at 12:35.
  await clock.getByRole('button', { name: '12', exact: true }).click()
  await clock.getByRole('button', { name: '35', exact: true }).click()
  await clock.getByRole('tab', { name: 'PM' }).click()
  await clock.getByRole('button', { name: 'Done' }).click()
  expect([picker.qvValue, document.querySelector('.clock')]).toEqual(['12:35', null])
})
