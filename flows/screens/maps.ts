/*
 * Shows places on maps: visits, the address of a customer, the stops of a day and a user's own
 * places. Each group signs in and walks the menus to its first map or list, and later steps of the
 * group go on from there. As maps fill in late, steps wait for tiles, pins or texts before they
 * end.
 */
import { expect } from 'playwright/test'
import { button, followMenus, startWork } from '../goToWork.ts'
import { popup, type Ways } from './steps.ts'

export const maps: Ways = {
  'visits on a map': {
    'one of them': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Visits', 'Visits on the map')
      await page
        .getByRole('button', { name: /^Visit \d+$/ })
        .last()
        .click()
      await expect(page.getByText(/V-\d{4}/)).toBeVisible()
    },
  },
  'a customer’s place': {
    'on his form': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Sales', 'Customers & contacts')
      await page.getByText('Café Grünwald').tap()
      await button(page, 'More actions').tap()
      await popup(page).getByText('Edit', { exact: true }).tap()
      // Leaflet gives a tile this class once its picture has loaded, so the step waits for a drawn
      // map and not just for its empty frame.
      await expect(page.locator('.leaflet-tile-loaded').first()).toBeVisible()
    },
    'on the map': async (page) => {
      await button(page, 'Position').tap()
      await expect(popup(page).getByRole('combobox')).toHaveValue(/München/)
    },
  },
  'a day’s route': {
    'on the map': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Visits', 'Visit reports')
      await page.locator('.row[feeddatajson]').first().tap()
      await button(page, 'More actions').tap()
      await popup(page).getByText('Edit', { exact: true }).tap()
      await button(page, 'Route').tap()
      // The pattern asks for a comma and a space after "Take out", as between a name and its
      // place. The count has to be exactly three, and the expectation is tried again until the
      // stops have come.
      await expect(page.getByRole('button', { name: /^Take out .*, / })).toHaveCount(3)
    },
  },
  'places of a user': {
    'all of them': async (page) => {
      await startWork(page)
      await button(page, 'Your details').tap()
      await page.getByText('My Places', { exact: true }).tap()
      await expect(page.getByText('Back door')).toBeVisible()
    },
    'one of them': async (page) => {
      await page.getByText('Back door').tap()
      // The comma belongs to the pattern: "Some street, München" fits, the bare name of the city
      // doesn't.
      await expect(page.getByText(/, München/)).toBeVisible()
    },
    'on the map': async (page) => {
      await button(page, 'Map').tap()
      await expect(page.locator('.mapPin').last()).toBeVisible()
      await page.locator('.mapPin').last().tap()
      await expect(page.locator('.mapWindow')).toBeVisible()
    },
  },
}
