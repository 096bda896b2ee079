import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { arrivals, enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { MeetingForm, objectionTo } from './MeetingForm.ts'

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

test.each([
  ['', '2027-01-02', '09:00', '10:00', 'Enter subject for meeting. '],
  ['Gate', '2027-01-02', '09:00', '09:00', 'End  time must greater than Start time '],
  ['Gate', '2027-01-02', '', '09:00', 'End  time must greater than Start time '],
  ['Gate', '2026-12-31', '09:00', '10:00', 'Schedule date must From today on wored '],
  ['Gate', '2027-01-01', '08:30', '10:00', 'For today Start time must greater than currant time'],
  ['Gate', '2027-01-01', '08:31', '10:00', ''],
])('a meeting "%s" on %s from %s to %s: %s', (subject, day, start, end, objection) => {
  expect(objectionTo({ subject, day, start, end }, new Date('2027-01-01T08:30:20'))).toBe(objection)
})

test('everybody in the group is called once; what was entered stays until that has worked', async () => {
  new MeetingForm({ id: 'G17', name: 'Cold store Århus' }, new AbortController().signal).show()
  await page.getByLabelText('Subject').fill('Gate 3 & <its> floor')
  await page.getByRole('textbox', { name: 'Date' }).fill('04-Mar-2050')
  await page.getByRole('textbox', { name: 'Start time' }).fill('09:00')
  await page.getByRole('textbox', { name: 'End time' }).fill('09:30')
  await userEvent.keyboard('{Escape}')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Keep editing' }).click()
  const schedule = page.getByRole('button', { name: 'Schedule' })
  await letFail({ what: 'error', action: 'SESS_MEETING', message: 'No room is free' })
  await schedule.click()
  await expect.element(page.getByText('No room is free')).toBeVisible()
  await page.getByRole('alertdialog').getByRole('button').click()
  await schedule.dblClick()
  await expect.element(page.getByText('Everybody in Cold store Århus is invited.')).toBeVisible()
  expect(page.getByLabelText('Subject').query()).toBeNull()
  const { meetings } = await arrivals()
  expect(meetings).toEqual([
    expect.objectContaining({
      descr: 'Gate 3 & <its> floor',
      sessionTime: 'A',
      meetingDate: String(Date.parse('2050-03-04T09:00')),
      participant: expect.arrayContaining([{ ptName: 'Renée Martin', ptId: 'DEMO', ptRole: 'I' }]),
    }),
  ])
})
