/*
 * Leads one page through a report, a dashboard and the dashboards of a component host, screen by
 * screen. The steps of a group share that page, and a step takes up what the one before it left
 * open, so they work only in the written order. The first step of a group calls startWork, so a
 * group doesn't build on the last screen of another. Expectations at the end of a step hold it
 * until the new screen has its text.
 */
import { expect } from 'playwright/test'
import { button, enterInto, field, followMenus, message, startWork } from '../goToWork.ts'
import { closePopup, popup, type Ways } from './steps.ts'

export const figures: Ways = {
  'a report': {
    'what it is about': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Reports', 'Sales by customer')
      await expect(field(page, 'Printed by')).toHaveValue('DEMO')
    },
    'what it warns of': async (page) => {
      await enterInto(page, 'Sales from, EUR', '2000000')
      await button(page, 'Ok').tap()
      await expect(message(page)).toBeVisible()
    },
  },
  'the dashboard': {
    'its first page': async (page) => {
      await startWork(page)
      // The string runs in the page itself, so redirectDashboard has to be a global function
      // there. The call says nothing about when the dashboard is drawn; the expectation after it
      // waits for that.
      await page.evaluate("redirectDashboard('1')")
      await expect(page.getByText('Best customers, EUR')).toBeVisible()
    },
    'what lies behind a figure': async (page) => {
      await page.getByRole('button', { name: /Open orders/ }).tap()
      await expect(page.getByText('Open orders by city')).toBeVisible()
    },
    'its scope': (page) => button(page, 'Analysis scope, views and pages').tap(),
    'regions to choose from': (page) => button(page, 'Choose Region').tap(),
    'every kind of component': async (page) => {
      // Two layers are still open from the steps before, the choice of regions and the scope under
      // it. They are left from the top down: first the dialog by its Close, then the scope by
      // Cancel.
      await closePopup(page)
      await button(page, 'Cancel').tap()
      await page.evaluate("redirectDashboard('3')")
      await expect(page.getByText('Returns by reason')).toBeVisible()
    },
    'one of its figures': (page) => page.getByRole('cell', { name: '8,127.80' }).tap(),
    'the filters with which another report begins': async (page) => {
      await button(page, 'Link Report').tap()
      await expect(button(page, 'Choose Region')).toBeVisible()
    },
    'that report without them': async (page) => {
      // Cancel gives up the filters that Link Report began with, which leaves the linked report
      // with its request to choose something first.
      await button(page, 'Cancel').tap()
      await expect(page.getByText('Say first what you want to see.')).toBeVisible()
    },
    'how somebody keeps to his plan': async (page) => {
      await page.evaluate("redirectDashboard('11')")
      await button(page, 'Tomás Ó Súilleabháin').tap()
      await expect(page.getByRole('heading', { name: 'Tomás Ó Súilleabháin' })).toBeVisible()
    },
  },
  'dashboards of the component host': {
    'calls by day': async (page) => {
      await startWork(page)
      await page.evaluate("redirectDashboard('2')")
      await button(page, 'Expand All').tap()
    },
    'what lies behind a call': async (page) => {
      await page.locator('.timeline .row').first().tap()
      await expect(page.getByRole('heading', { name: 'Call History' })).toBeVisible()
    },
    uploads: async (page) => {
      await button(page, 'My calls').tap()
      await popup(page).getByRole('button', { name: 'Uploads' }).tap()
      await expect(page.getByText('3 records with errors')).toBeVisible()
    },
    'figures of all kinds': async (page) => {
      await page.evaluate("redirectDashboard('9')")
      await expect(page.getByText('Figures that are lost')).toBeVisible()
    },
    'its filters': (page) => page.getByTitle('Click here for search scope').tap(),
    'its tables': async (page) => {
      await closePopup(page)
      // The button bears the name of the page being shown, so it is Charts here and Tables in the
      // step for people. Changing the order of these steps would change the names to look for.
      await button(page, 'Charts').tap()
      // Looking inside the dialog keeps the entry apart from a button of the same name on the page
      // behind it.
      await popup(page).getByRole('button', { name: 'Tables' }).tap()
      await expect(page.getByText('Bar Català')).toBeVisible()
    },
    'their links': (page) => button(page, 'Links').tap(),
    people: async (page) => {
      await closePopup(page)
      await button(page, 'Tables').tap()
      await popup(page).getByRole('button', { name: 'People' }).tap()
      await expect(page.getByText('Cheese, part 1')).toBeVisible()
    },
    'sessions of a team': async (page) => {
      await page.evaluate("redirectDashboard('8')")
      await button(page, 'Sessions of Søren Kjær-Nielsen').tap()
    },
  },
}
