/*
 * Puts controls into a real page as markup and checks what they emit and show. `place` replaces
 * the whole body, so no element is left over from an earlier case, and it waits for the first
 * update before it hands the control over.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import '../QvBatteryComponent.ts'
import './QVDatePickerComponent.ts'

const place = async (markup: string): Promise<HTMLElement> => {
  document.body.innerHTML = markup
  const control = document.body.firstElementChild as HTMLElement & { updateComplete: Promise<unknown> }
  await control.updateComplete
  return control
}

// Typed texts may differ from the format in separators, in case or in the length of the year and
// still end in one form. "soon" can't be read, so it stays as typed and is marked as invalid.
test.each([
  ['<qv-date-picker label="Day" dateFormat="dd-MMM-yyyy"></qv-date-picker>', '5/1/27', '05-Jan-2027', '05-Jan-2027'],
  ['<qv-date-picker label="Day" dateFormat="dd/MM/yy" value="05/01/27"></qv-date-picker>', '31.12.2026', '31/12/26', '31/12/26'],
  ['<qv-month-picker label="Month" value="03/2026"></qv-month-picker>', 'dec 2025', '12/2025', 'Dec 2025'],
  ['<qv-date-picker label="Day" dateFormat="dd/MM/yy"></qv-date-picker>', 'soon', 'soon', 'soon'],
])('in %s "%s" is the value %s, shown as %s', async (markup, typed, value, shown) => {
  const control = await place(markup)
  const told: unknown[] = []
  control.addEventListener('valueChange', (event) => told.push((event as CustomEvent).detail))
  const box = control.querySelector('input')!
  await userEvent.fill(box, typed)
  // Leaving the box fires its `change`, and that is when the text is read.
  await userEvent.tab()
  expect(told).toEqual([value])
  // The box is redrawn after the event, so its text and mark are polled for.
  await expect.poll(() => [box.value, box.getAttribute('aria-invalid')]).toEqual([shown, String(typed === 'soon')])
})

// 10 and 10.5 stand on either side of the step from `critical` to `moderate`.
test.each([
  ['large', 100, 92, ''],
  ['small', 10, 0, 'critical'],
  ['medium', 10.5, 0, 'moderate'],
  ['small', 50, 17, ''],
  ['other', 0, 0, 'critical'],
])('a %s battery at %s % is filled %s px wide, and is "%s"', async (size, percent, width, status) => {
  const battery = await place(`<qv-battery batterySize="${size}" dataPercent="${percent}"></qv-battery>`)
  const fill = battery.querySelector<HTMLElement>('.battery-start')!
  expect([fill.style.width, fill.className.trim()]).toEqual([`${width}px`, `battery-start ${status}`.trim()])
})
