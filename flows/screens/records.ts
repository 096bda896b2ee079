/*
 * Walks through forms and records: an order from the first look to its completion, then a tasting,
 * a health check, a picking list, signatures, a process, a wizard and an order kept without a
 * network. The order is the longest chain, and its steps open and close nested forms, so moving or
 * dropping one breaks those after it. The other groups begin anew with startWork. Codes and dates
 * are typed through enterInto, while suggestions need single key presses.
 */
import { expect } from 'playwright/test'
import { answer, button, enterInto, field, followMenus, openOrders, order, startWork } from '../goToWork.ts'
import { goUnderground, keepOrder, openWaiting, waiting } from '../waitingOrders.ts'
import { closePopup, popup, type Ways } from './steps.ts'

export const records: Ways = {
  'an order': {
    view: async (page) => {
      await startWork(page)
      await openOrders(page)
      await order(page, '09998').tap()
      await button(page, 'View').tap()
      await expect(field(page, 'Customer')).toBeVisible()
    },
    'a new one': async (page) => {
      // The order that was only viewed has to be left first, because New order is a button of the
      // list.
      await button(page, 'Back').tap()
      await button(page, 'New order').tap()
      await expect(field(page, 'Customer')).toBeVisible()
    },
    'what is missing': (page) => button(page, 'Next').tap(),
    suggestions: async (page) => {
      // Typing key by key sets off the key events of the box, as a user would, and the suggestions
      // follow from that. The two letters stay there until the next step enters a whole code.
      await field(page, 'Customer').pressSequentially('gr')
      await expect(page.getByRole('option').first()).toBeVisible()
    },
    'a lookup': async (page) => {
      await enterInto(page, 'Customer', 'C1008')
      await page.getByText('Delivery', { exact: true }).tap()
      await page.getByText('Service', { exact: true }).tap()
      await page
        .locator('.field', { has: field(page, 'Bottle to taste') })
        .getByRole('button', { name: 'Choose from the list' })
        .tap()
    },
    'all boxes open': closePopup,
    lines: (page) => button(page, 'Next').tap(),
    'what an action asks': async (page) => {
      // The actions of a line lie behind Option, so they are opened anew for each action: here,
      // for the details of the item and for the tasting.
      await button(page, 'Option').tap()
      await button(page, 'Change quantities').tap()
      await expect(field(page, 'Reason')).toBeVisible()
    },
    'a line': async (page) => {
      await button(page, 'Cancel').tap()
      await page.getByText('Delivery in cooled boxes').tap()
    },
    'what is known of its item': async (page) => {
      await button(page, 'Option').tap()
      await button(page, 'Additional details').tap()
      await expect(popup(page).getByText('Barcode')).toBeVisible()
    },
    'a tasting beside it': async (page) => {
      await closePopup(page)
      await button(page, 'Option').tap()
      await button(page, 'Plan a tasting').tap()
      await expect(field(page, 'Guests')).toBeVisible()
    },
    'its taxes': async (page) => {
      // More than one Cancel can match while the tasting is open beside the order, and Playwright
      // refuses to tap when a locator has several matches; first settles which is taken.
      await button(page, 'Cancel').first().tap()
      // Only the beginning of the name is fixed, so a number or a sum after "Taxes" does no harm.
      await page.getByRole('button', { name: /^Taxes/ }).tap()
    },
    'a tax': (page) => page.getByText('VAT on goods').tap(),
    'its deliveries': async (page) => {
      await button(page, 'Done').tap()
      await page.getByRole('button', { name: /^Deliveries/ }).tap()
    },
    'a delivery': (page) => button(page, 'Add').tap(),
    'leaving it': async (page) => {
      await button(page, 'Cancel: New entry').tap()
      // The two words only tell a reader which form each round closes; the tap is the same both
      // times. The new delivery has been given up above, so the deliveries close first and then
      // the line.
      for (const _ of ['deliveries', 'line']) await button(page, 'Done').tap()
      await button(page, 'Back').tap()
      // The first Back leaves the lines for the first page, the second one wants to leave the
      // order. It brings up the question that the next step answers, so this step ends with the
      // question open.
      await button(page, 'Back').tap()
    },
    summary: async (page) => {
      // Keep editing returns to the first page of the order with its entries. From there Next
      // leads to the lines and Finish completes it.
      await answer(page, 'Keep editing')
      await button(page, 'Next').tap()
      await button(page, 'Finish').tap()
      await expect(page.getByText('Transaction Completed #ID')).toBeVisible()
    },
  },
  'a tasting': {
    'samples to choose from': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Visits', 'Tastings')
      await button(page, 'New tasting').tap()
      await enterInto(page, 'Customer', 'C1008')
      await button(page, 'Next').tap()
      await expect(page.getByRole('checkbox').first()).toBeVisible()
    },
    'which of them are shown': (page) => page.locator('.filterIcon').tap(),
    'cards with pictures': async (page) => {
      // The choice is made inside the dialog that the filter icon has opened; outside it, the word
      // All could mean something else.
      await page.getByRole('dialog').getByText('All', { exact: true }).tap()
      await button(page, 'Previous').tap()
      await button(page, 'Wines').tap()
      // The number after the name is the count of chosen samples, zero here because nothing has
      // been ticked.
      await expect(page.getByText('Wines · 0')).toBeVisible()
    },
    'the row of a card': (page) => page.getByRole('button', { name: 'in stock' }).first().tap(),
  },
  'a health check': {
    'its form': async (page) => {
      await startWork(page)
      await page.getByText('Explorer', { exact: true }).tap()
      await page.getByText('Health checks').tap()
      await button(page, 'New check').tap()
      await expect(page.getByLabel('Notes:')).toBeVisible()
    },
  },
  'a picking list': {
    'its way': async (page) => {
      await startWork(page)
      await page.evaluate("openTransactionsClient('picking_list')")
      await page.getByText('PL-0731').tap()
      await button(page, 'View').tap()
      // Places are named from one in the label and from zero in data-loc-code: column 1, row 5 is
      // the "0, 4" that the next step taps.
      await expect(button(page, 'Column 1, row 5. Coffee beans, roasted, 12 × 500 g 18 cases')).toBeVisible()
    },
    'what to take': (page) => page.locator('[data-loc-code="0, 4"]').tap(),
  },
  'what waits for a signature': {
    inbox: async (page) => {
      await startWork(page)
      await page.getByText('Workflow', { exact: true }).tap()
      await expect(page.getByText('25 to sign')).toBeVisible()
    },
    'its kinds': (page) => button(page, 'Filter Inbox').tap(),
    'several of them': (page) => button(page, 'Edit').tap(),
    'a record': async (page) => {
      // Escape ends the choosing of several records, so that the tap on a row opens it.
      await page.keyboard.press('Escape')
      await page.getByText('Gourmet Ülikooli').tap()
      await button(page, '2 lines').tap()
      await expect(page.getByText('Bergkäse')).toBeVisible()
    },
    'why it is rejected': (page) => button(page, 'Reject').tap(),
  },
  'a process': {
    'its first page': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Sales', 'Customers & contacts')
      await button(page, 'Reminders').tap()
      await enterInto(page, 'Pay until', '31-Dec-2030')
      // The subject is made from the date: with 31-Dec-2030 entered above, it has to contain 2030.
      // Waiting for it makes sure that the page has taken the date in before Next is tapped.
      await expect(field(page, 'Subject')).toHaveValue(/2030/)
    },
    'what it works on': async (page) => {
      await button(page, 'Next').tap()
      await expect(page.getByRole('checkbox').first()).toBeVisible()
    },
  },
  'a wizard': {
    'its first page': async (page) => {
      await startWork(page)
      await page.getByText('Explorer', { exact: true }).tap()
      await page.getByText('Return of goods').tap()
      await enterInto(page, 'Customer', 'C1008')
      // Any single character satisfies this pattern, so it waits until the name has been filled in
      // from the customer's code, whatever the name is.
      await expect(field(page, 'Name')).toHaveValue(/./)
    },
    'its second page': (page) => button(page, 'Next').tap(),
  },
  'without a network': {
    'kept on the phone': async (page) => {
      await startWork(page)
      // The network goes before the order is written, since an order is kept on the phone only
      // when it can't be sent. The later steps open the waiting entries and ask to delete one.
      await goUnderground(page)
      await keepOrder(page, 'C1008')
    },
    'waiting entries': openWaiting,
    'one to delete': (page) =>
      waiting(page)
        .getByRole('button', { name: /^Delete/ })
        .tap(),
  },
}
