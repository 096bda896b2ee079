/*
 * Opens menus, lists, linked records and the search for records, and brings up the popups that
 * belong to them. The steps of a group run on one page and undo what the step before left open, by
 * Escape, Close or Back, before they go on. Orders are picked by number, since the expectations
 * depend on what is linked to each of them.
 */
import { expect } from 'playwright/test'
import { button, field, followMenus, openLinked, openOrders, order, startWork } from '../goToWork.ts'
import { closePopup, popup, type Ways } from './steps.ts'

export const lists: Ways = {
  'the menus': {
    explorer: async (page) => {
      await startWork(page)
      // Without exact, getByText also finds longer texts that contain the word, in any case, and a
      // tap on several matches fails.
      await page.getByText('Explorer', { exact: true }).tap()
    },
    'deep in the explorer': async (page) => {
      await followMenus(page, 'Sales', 'Promotions & agreements', 'Winter < 2027 >')
    },
    favourites: (page) => page.getByText('Favourite', { exact: true }).tap(),
  },
  'a list': {
    rows: async (page) => {
      await startWork(page)
      await openOrders(page)
      await expect(order(page, '10000')).toBeVisible()
    },
    'a chosen row': (page) => order(page, '10000').tap(),
    'what can be done with it': (page) => button(page, 'More actions').tap(),
    'what was searched for': async (page) => {
      // The menu of actions is still open from the step before and has to go before the search can
      // be used.
      await page.keyboard.press('Escape')
      await field(page, 'Search').fill('gasthof')
      // Filling the box only sets its text; Enter starts the search. The button Show all then
      // tells that the list is narrowed.
      await field(page, 'Search').press('Enter')
      await expect(button(page, 'Show all')).toBeVisible()
    },
    'earlier searches': async (page) => {
      await button(page, 'Show all').tap()
      await field(page, 'Search').tap()
    },
    scope: (page) => button(page, 'Scope').tap(),
    'a filter': (page) => button(page, 'Add').tap(),
  },
  'a list that is narrowed': {
    tags: async (page) => {
      await startWork(page)
      await openOrders(page)
      await order(page, '09998').tap()
      await button(page, 'More actions').tap()
      await button(page, 'Tag').tap()
      await expect(popup(page).getByText('Call back', { exact: true })).toBeVisible()
    },
    'the smart filter': async (page) => {
      await closePopup(page)
      // Large letters have moved the list, and the band above it slides away with that.
      await page.evaluate(() => {
        // Setting every element back to the top saves knowing which of them scrolls; for those
        // that don't, it changes nothing.
        for (const element of document.querySelectorAll('*')) element.scrollTop = 0
      })
      await page.getByTitle('Smart Filter').tap()
      await expect(button(page, 'Done')).toBeVisible()
    },
    'a further one': (page) => popup(page).locator('.addFltrLbl').tap(),
  },
  'records that belong together': {
    'the chain of an order': async (page) => {
      await startWork(page)
      await openOrders(page)
      await openLinked(page, '09994')
      await expect(page.getByText('Invoice IN-08777')).toBeVisible()
    },
    'what can be done with its invoice': (page) => button(page, 'Actions of Invoice IN-08777').tap(),
    'the documents of an order': async (page) => {
      await closePopup(page)
      // openLinked starts from the list of orders, so the chain of 09994 has to be left first. The
      // popup goes before that, because it lies over the Back button.
      await button(page, 'Back').tap()
      await openLinked(page, '10000')
      await expect(page.getByTitle('IMG_2031.jpg')).toBeVisible()
    },
    'an order that stands alone': async (page) => {
      await button(page, 'Back').tap()
      await openLinked(page, '09998')
      await expect(page.getByText('No other transactions')).toBeVisible()
    },
  },
  'looking for records': {
    'what is looked for': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Sales', 'Find records')
      await page.getByLabel('Search in').selectOption({ label: 'Invoices' })
      await expect(button(page, 'Search')).toBeVisible()
    },
    'a filter of one’s own': (page) => button(page, 'Add filter').tap(),
  },
}
