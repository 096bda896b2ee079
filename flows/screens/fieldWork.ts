/*
 * Leads through product talks, the calendar, surveys, assessments, presentations, courses and
 * codes. Each way starts with startWork and goes on from screen to screen, so a step has to close
 * what the one before opened. Many checks name texts or counts from the sample data, and a change
 * there has to be made here as well.
 */
import { expect } from 'playwright/test'
import { button, enterInto, field, followMenus, message, startWork } from '../goToWork.ts'
import { closePopup, popup, type Ways } from './steps.ts'

export const fieldWork: Ways = {
  'a talk about products': {
    'what can be shown': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Product talk')
      await button(page, 'Option').tap()
      await button(page, 'Brands').tap()
      await expect(page.getByText('New contents available')).toBeVisible()
    },
    'what is on the phone': async (page) => {
      await button(page, 'Download').tap()
      await expect(page.getByText('Contents download completed.')).toBeVisible()
    },
    'one of the brands': async (page) => {
      await button(page, 'Back').tap()
      await enterInto(page, 'Customer', 'C1015')
      // Next is tapped four times, once for each word. The words only tell which pages come by and
      // are not read.
      for (const _ of ['people', 'questions', 'samples', 'brands']) await button(page, 'Next').tap()
      await page.getByText('Oliveto').tap()
    },
  },
  'a calendar': {
    'its month': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Visits', 'My plan')
      // The count has to be exact: with 11 or 13 planned entries in the month shown, the step
      // waits and then fails.
      await expect(page.locator('.planned')).toHaveCount(12)
    },
    'what is shown': (page) => button(page, 'What is shown').tap(),
    'its week': async (page) => {
      await closePopup(page)
      await page.getByRole('tab', { name: 'Week' }).tap()
    },
    'a day of it': (page) => page.locator('.day-cell-today').tap(),
    'a single day': async (page) => {
      await closePopup(page)
      await page.getByRole('tab', { name: 'Day' }).tap()
    },
    'another day': (page) => page.getByTitle('Select Date').tap(),
  },
  surveys: {
    'their list': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Coaching', 'Surveys')
      await expect(page.getByText('Van check before the tour')).toBeVisible()
    },
    'one of them': async (page) => {
      await page.getByText('Field coaching').tap()
      await expect(page.getByText('Before the visit')).toBeVisible()
    },
    'what is meant by a question': (page) => button(page, 'What is meant by question 3').tap(),
    'a missing answer': async (page) => {
      await closePopup(page)
      // Save is looked for in the footer only. No question was answered before, so a message comes
      // up instead of the survey being saved.
      await page.getByRole('contentinfo').getByRole('button', { name: 'Save' }).tap()
      // This works only while the message has a single button, as a tap on two matches fails.
      await message(page).getByRole('button').tap()
    },
  },
  assessments: {
    'whom to assess': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Coaching', 'Assessments')
      await page.getByText('Field coaching').first().tap()
      await expect(page.getByRole('option').first()).toBeVisible()
    },
    'what is known of him': async (page) => {
      await page.getByRole('option', { name: 'Müge' }).tap()
      await expect(page.getByText('Prepares visits')).toBeVisible()
    },
    'other periods': (page) => button(page, 'Other periods').tap(),
    'what was agreed': async (page) => {
      await page.keyboard.press('Escape')
      await button(page, 'Cancel').tap()
      // On a tablet the menu stands beside the list.
      if (!(await page.getByText('What was agreed', { exact: true }).isVisible())) await button(page, 'Back').tap()
      // In both layouts the menu entry is on the screen by now. The check before it doesn't wait
      // but answers at once, so the tap on Back happens only where the menu is hidden at that
      // moment.
      await page.getByText('What was agreed', { exact: true }).tap()
      await expect(page.getByRole('switch').first()).toBeVisible()
    },
  },
  'a presentation': {
    'its form': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Field force', 'Presentations')
      await button(page, 'Add').tap()
      await field(page, 'Description').fill('Spring tasting')
      // The audience is chosen by the value or the label of the option, so the text has to agree
      // with one of them in full.
      await page.getByLabel('Audience').selectOption('Customer Code')
    },
    'its brands': async (page) => {
      await button(page, 'Next').tap()
      await expect(page.getByText('Château Pérignac')).toBeVisible()
    },
    'documents of a brand': (page) => page.getByText('Oliveto').tap(),
    'its order': async (page) => {
      await closePopup(page)
      await button(page, 'Order').tap()
    },
    'in the list': async (page) => {
      // There are two Done buttons: the one in the popup closes the order of the documents, and
      // only then can the one of the page finish the presentation.
      await popup(page).getByRole('button', { name: 'Done' }).tap()
      await button(page, 'Done').tap()
      await expect(page.getByText('Changed.')).toBeVisible()
    },
  },
  courses: {
    'all of them': async (page) => {
      await startWork(page)
      // Given as a string, the call is evaluated in the browser, where redirectDashboard is a
      // global function of the page. TypeScript needn't know it.
      await page.evaluate("redirectDashboard('10')")
      await expect(page.getByText('Coffee: from bean to cup')).toBeVisible()
    },
    'the films of one': async (page) => {
      await page.getByText('Coffee: from bean to cup').tap()
      await expect(page.getByText('Green beans')).toBeVisible()
    },
    'its questions': async (page) => {
      // The function runs in the browser with the video element as its argument. It jumps to 11.5
      // seconds so that nobody has to sit through the film, and play() resolves once playback has
      // begun. If it can't begin, the promise is rejected and the step fails.
      await page.locator('video').evaluate(async (film: HTMLVideoElement) => {
        film.currentTime = 11.5
        await film.play()
      })
      await page.getByRole('button', { name: /^Questions/ }).tap()
      await expect(page.getByText('A bag with a valve')).toBeVisible()
    },
  },
  'codes and tags': {
    'my code': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Field force', 'My QR code')
      await expect(page.getByText('QR will expire in')).toBeVisible()
    },
    'labels of a shipping notice': async (page) => {
      // Several Back buttons can be in the page at once, and last() takes the one that comes
      // latest in the document.
      await button(page, 'Back').last().tap()
      await page.getByText('Shipping notices').tap()
      await page.getByRole('searchbox', { name: 'Number of the notice' }).fill('R-0050')
      await page.keyboard.press('Enter')
      // The number of labels belongs to notice R-0050 in the sample data, so another notice needs
      // another count.
      await expect(page.getByText('3 labels')).toBeVisible()
    },
    'which are made anew': (page) => button(page, 'Regenerate').tap(),
    'what was tagged': async (page) => {
      // Cancel turns down the question about making the labels anew, so they stay as they were;
      // after that Back leads to the menu.
      await button(page, 'Cancel').tap()
      await button(page, 'Back').last().tap()
      await page.getByText('My Tagging').tap()
      await expect(page.getByText('Nothing is tagged yet')).toBeVisible()
    },
  },
}
