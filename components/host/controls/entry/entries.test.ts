/*
 * Checks the validators on controls that aren't in the page, by setting the model's value and
 * reading its errors, and then the whole path by real typing. For that an error list is tied to an
 * email entry, so the test sees when a message appears and goes, and what a change of design
 * keeps.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import type { EntryControl } from './EntryControl.ts'
import { QVEmailComponent } from './QVEmailComponent.ts'
import { QVErrorListComponent } from './QVErrorListComponent.ts'
import { QVNumberComponent } from './QVNumberComponent.ts'
import { QVPasswordComponent } from './QVPasswordComponent.ts'
import { QVTextareaComponent } from './QVTextareaComponent.ts'

const message = 'Wrong'
// Texts that have to pass come first, then those that have to fail. A line break at the end spoils
// a password, because `.` doesn't match it. An email without an expression takes anything.
test.each([
  [QVNumberComponent, ['4512345678', '45 123 45678', '+45-123-45678'], ['451234567890', '451234567', '45  12345678', '']],
  [QVPasswordComponent, ['aB3$efgh'], ['ab3$efgh', 'aB3$efg', 'aB3$efgh\n', '']],
  [QVEmailComponent, ['', 'anything'], []],
])('%o finds what does not fit, once its check is switched on', (kind, right, wrong) => {
  const control: EntryControl = Object.assign(new kind(), { invalidMessage: message })
  const faults = (values: string[]): unknown[] =>
    values.map((value) => {
      control.model.setValue(value)
      return control.model.errors && Object.values(control.model.errors)[0]
    })
  expect(faults([...right, ...wrong]).every((fault) => fault === null)).toBe(true)
  control.validation = true
  // Switching the check on doesn't judge the text that is already there; the next `setValue` does.
  expect(control.model.errors).toBe(null)
  expect(faults(right)).toEqual(right.map(() => null))
  expect(faults(wrong)).toEqual(wrong.map(() => ({ message })))
})

test('a text area wants text where it is required, and blanks are none', () => {
  const area = new QVTextareaComponent()
  const errorsOf = (value: string): unknown => {
    area.model.setValue(value)
    return area.model.errors
  }
  // While nothing is required an empty text passes, but blanks alone are invalid.
  expect([errorsOf(''), errorsOf(' \n'), errorsOf(' a ')]).toEqual([null, { message: 'Please enter valid text' }, null])
  area.qvRequired = true
  expect(errorsOf('')).toEqual({ message: 'Please enter some text' })
})

test('a fault is told when its field is left, and until it is mended', async () => {
  // With the flag `g` an expression remembers its `lastIndex` between calls of `test`, so this one
  // also shows whether repeated checks agree.
  const mail = Object.assign(new QVEmailComponent(), { validation: true, expression: /@/g, invalidMessage: message })
  const list = Object.assign(new QVErrorListComponent(), { control: mail })
  document.body.append(mail, list)
  await mail.updateComplete
  const told: string[] = []
  const step = async (what: Promise<void>): Promise<void> => {
    await what
    // The list asks for its own update after that of the entry, so both have to be at rest before
    // its text is read.
    await expect.poll(() => mail.isUpdatePending || list.isUpdatePending).toBe(false)
    told.push(list.textContent!.trim())
  }
  const box = (): HTMLInputElement => mail.querySelector('input')!
  await step(userEvent.type(box(), 'aage'))
  await step(userEvent.tab())
  await step(userEvent.type(box(), '.'))
  await step(userEvent.type(box(), '@smoerrebroed'))
  // No message while "aage" is being typed, one when the box is left. At "aage." it stays, since a
  // fault already told isn't hidden by more typing, and the "@" ends it.
  expect(told).toEqual(['', message, message, ''])

  const { model } = mail
  // Another design gives the entry a new model, and the text has to be carried over into it.
  mail.uxDesign = 'UX1'
  await mail.updateComplete
  expect([mail.model === model, box().value, mail.model.value]).toEqual([false, 'aage.@smoerrebroed', 'aage.@smoerrebroed'])
})
