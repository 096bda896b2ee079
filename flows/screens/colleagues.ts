/*
 * Leads a page through group posts, notifications, groups, circles and invitations, one screen
 * after another. The first step of each way calls startWork and goes through the menus; the later
 * ones tap on what the step before left open, so they can't be reordered or run alone. A step that
 * ends in an expect waits there until its screen has content.
 */
import { expect } from 'playwright/test'
import { button, followMenus, startWork } from '../goToWork.ts'
import { closePopup, popup, type Ways } from './steps.ts'

export const colleagues: Ways = {
  'talking with colleagues': {
    'a group': async (page) => {
      await startWork(page)
      await followMenus(page, 'Social', 'My Groups', 'Cold store Århus')
      await expect(page.getByRole('button', { name: /who reacted/ }).first()).toBeVisible()
    },
    'a new post': (page) => button(page, 'Add photos and files').tap(),
    'who reacted': async (page) => {
      await page.keyboard.press('Escape')
      // The pattern fits the button of every post with reactions, and a tap on several matches
      // fails, hence first().
      await page
        .getByRole('button', { name: /who reacted/ })
        .first()
        .tap()
    },
    comments: async (page) => {
      await page.keyboard.press('Escape')
      await button(page, 'Comments').first().tap()
      await expect(popup(page).getByRole('button', { name: 'Reply' }).first()).toBeVisible()
    },
    sharing: async (page) => {
      await closePopup(page)
      await button(page, 'Share').first().tap()
      // One letter is enough to bring up suggestions; the step is done when the first of them
      // shows.
      await page.getByRole('combobox').fill('d')
      await expect(page.getByRole('option').first()).toBeVisible()
    },
    'a meeting': async (page) => {
      await popup(page).getByRole('button', { name: 'Cancel' }).tap()
      await button(page, 'Meeting').tap()
    },
    'one for later': (page) => page.getByText('Schedule for later').tap(),
    'documents of a group': async (page) => {
      await page.keyboard.press('Escape')
      // Without exact, the text would be matched as a part and regardless of case, so a line like
      // "New contents available" would fit too.
      await page.getByText('Contents', { exact: true }).tap()
    },
  },
  notifications: {
    'their list': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Notifications')
      await expect(button(page, 'Clear All')).toBeVisible()
    },
  },
  groups: {
    'a new one': async (page) => {
      await startWork(page)
      await followMenus(page, 'Social', 'My Groups')
      await button(page, 'New').tap()
    },
    'its members': (page) => page.getByRole('tab', { name: 'Members' }).tap(),
    'what holds there': (page) => page.getByRole('tab', { name: 'Settings' }).tap(),
  },
  circles: {
    'one of his own': async (page) => {
      await startWork(page)
      await followMenus(page, 'Social', 'My Circle')
      await page.getByTitle('Tasting team').tap()
    },
    'what it is': async (page) => {
      await button(page, 'Modify').tap()
      await expect(page.getByLabel('Circle Name')).toBeVisible()
    },
    'who belongs to it': (page) => page.getByRole('tab', { name: 'Users' }).tap(),
  },
  invitations: {
    'their list': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Sales', 'Invitations')
      await expect(page.getByRole('button', { name: /Registered/ }).first()).toBeVisible()
    },
    'one that was sent': (page) =>
      page
        .getByRole('button', { name: /Invited/ })
        .first()
        .tap(),
    'a new one': async (page) => {
      await popup(page).getByRole('button', { name: 'Cancel' }).tap()
      // The form stays empty here, because the next step sends it as it is to see what is missing.
      // That step looks inside the popup, as the page has an Invite button of its own.
      await button(page, 'Invite').tap()
    },
    'what is missing': (page) => popup(page).getByRole('button', { name: 'Invite' }).tap(),
  },
}
