/*
 * Holds a table of steps that lead through the screens and popups, for tests that look at each of
 * them. Within a group the order counts: a step starts where the one before it has ended, and
 * often begins by closing what that one left open. The first step of a group signs in or opens a
 * page by its address, so a group doesn't need the ones above it. Where a screen fills late, its
 * step ends with an expectation, so that the screen is looked at when it is there.
 */
import { expect, type Locator, type Page } from 'playwright/test'
import { enter } from '../standin/server/instructions.ts'
import {
  button,
  enterInto,
  field,
  message,
  openAttachments,
  openLinked,
  openOrders,
  order,
  savePassword,
  signIn,
  signOut,
  startWork,
} from './goToWork.ts'
import { goUnderground, keepOrder, openWaiting, waiting } from './waitingOrders.ts'

/**
 * The result is unknown because a step may end in a tap, which gives nothing, or in a goto, which
 * gives a response; whoever runs it can only wait for it.
 */
type Step = (page: Page) => Promise<unknown>

/**
 * Finds whatever dialog is open at the moment of use, not at the moment of the call.
 */
const popup = (page: Page): Locator => page.getByRole('dialog')
/**
 * Takes the first Close, as a popup may have more than one button of that name. It doesn't wait
 * until the popup is gone.
 */
const closePopup: Step = (page) => popup(page).getByRole('button', { name: 'Close' }).first().tap()

/** By a button of the trial page of components. */
const place =
  (name: string): Step =>
  async (page) => {
    // Loads the page afresh, so whatever the step before has opened is gone and needs no closing.
    await page.goto('/hostplugin/')
    await button(page, name).first().tap()
    // Some of these buttons open a dialog and others a message; either will do.
    await expect(popup(page).or(message(page))).toBeVisible()
  }

/**
 * Every screen and popup, each with the steps that lead to it from the one above it. What holds for all of them is tried on these ways,
 * so a new screen is a line here and nothing else.
 */
export const ways: Record<string, Record<string, Step>> = {
  'signing in': {
    login: (page) => page.goto('/'),
    'a wrong password': async (page) => {
      // The message about the wrong password stays open on purpose: the next step has to tap it
      // away before it can reach the form.
      await signIn(page, 'DEMO', 'wrong')
      await expect(message(page)).toBeVisible()
    },
    'a forgotten password': async (page) => {
      await message(page).getByRole('button').tap()
      await button(page, 'Forgot password?').tap()
      await expect(page.getByLabel('New Password')).toBeVisible()
    },
    'the offer to save the password': async (page) => {
      // Begins again at the login, because the step before has left the form for a new password
      // open.
      await page.goto('/')
      await signIn(page)
      // The offer is left unanswered here; the step for the applications accepts it with
      // savePassword.
      await expect(message(page)).toBeVisible()
    },
    applications: savePassword,
    sites: (page) => page.getByText('Sales Force Automation').tap(),
    'the first page': async (page) => {
      await page.getByText('Århus cold store').tap()
      await expect(page.getByRole('heading', { name: 'Sales Force Automation' })).toBeVisible()
    },
  },
  'the user': {
    'his details': async (page) => {
      await startWork(page)
      await button(page, 'Your details').tap()
    },
    'a PIN': (page) => button(page, 'Generate PIN').tap(),
    menu: async (page) => {
      // Closes the PIN first, so that the menu button behind it can be reached.
      await page.keyboard.press('Escape')
      await button(page, 'Menu').first().tap()
    },
    'all of the menu': (page) => page.getByRole('tab', { name: 'Show all' }).tap(),
    connections: async (page) => {
      await page.keyboard.press('Escape')
      // Signing out comes last in this group but one, since the list of connections is only to be
      // seen from outside.
      await signOut(page)
      await expect(page.getByText('SFA [')).toBeVisible()
    },
    'a connection to change': (page) => button(page, 'Edit').tap(),
  },
  'the menus': {
    explorer: async (page) => {
      await startWork(page)
      await page.getByText('Explorer', { exact: true }).tap()
    },
    'deep in the explorer': async (page) => {
      // Each name appears only when the one before it was opened. They must match exactly, or
      // Sales would also find longer names that contain it.
      for (const name of ['Sales', 'Promotions & agreements', 'Winter < 2027 >']) await page.getByText(name, { exact: true }).tap()
    },
    favourites: (page) => page.getByText('Favourite', { exact: true }).tap(),
  },
  'a list': {
    rows: async (page) => {
      await startWork(page)
      await openOrders(page)
      // The next steps tap this very order, so it has to be in the list before this one counts as
      // done.
      await expect(order(page, '10000')).toBeVisible()
    },
    'a chosen row': (page) => order(page, '10000').tap(),
    'what can be done with it': (page) => button(page, 'More actions').tap(),
    'what was searched for': async (page) => {
      // Closes the actions of the chosen row, which would lie over the search field.
      await page.keyboard.press('Escape')
      await field(page, 'Search').fill('gasthof')
      await field(page, 'Search').press('Enter')
      // This button tells that the list is narrowed; without it the old rows might be taken for
      // the result.
      await expect(button(page, 'Show all')).toBeVisible()
    },
    'earlier searches': async (page) => {
      // Gives up the search for gasthof, which by now is an earlier one and can be offered when
      // the empty field is tapped.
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
      // The tags were only looked at: the popup is closed without choosing one, and the order
      // stays as it was.
      await closePopup(page)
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
      await expect(page.getByText('Invoice IN-03609')).toBeVisible()
    },
    'what can be done with its invoice': (page) => button(page, 'Actions of Invoice IN-03609').tap(),
    'the documents of an order': async (page) => {
      // Two things lie over the list, the actions of the invoice and the chain itself. Both have
      // to go, because openLinked looks for its order in the list.
      await closePopup(page)
      await button(page, 'Back').tap()
      await openLinked(page, '10000')
      await expect(page.getByTitle('IMG_2031.jpg')).toBeVisible()
    },
    'an order that stands alone': async (page) => {
      await button(page, 'Back').tap()
      await openLinked(page, '09998')
      // An order without relatives has a text of its own in place of a chain, so this is a screen
      // apart from the two above.
      await expect(page.getByText('No other transactions')).toBeVisible()
    },
  },
  'documents of an order': {
    'its documents': async (page) => {
      await startWork(page)
      await openOrders(page)
      await openAttachments(page, '10000')
      await expect(page.getByTitle('IMG_2031.jpg')).toBeVisible()
    },
    'types of new ones': (page) => page.getByTitle('Add new attachment.').tap(),
    'from where they come': (page) => page.getByRole('button', { name: /^Photos/ }).tap(),
    'a photo': async (page) => {
      // Two popups were opened one from the other, types and then sources, so it takes one Escape
      // for each.
      await page.keyboard.press('Escape')
      await page.keyboard.press('Escape')
      await page.getByTitle('IMG_2031.jpg').tap()
      // The Option button belongs to the opened photo; waiting for it keeps the list behind from
      // being taken for the photo.
      await expect(button(page, 'Option')).toBeVisible()
    },
    'what can be done with it': (page) => button(page, 'Option').tap(),
    'a paper': async (page) => {
      await page.keyboard.press('Escape')
      // Goes two documents on from IMG_2031.jpg. The numbers in the array are not used; they only
      // make the loop run twice.
      for (const _ of [1, 2]) await page.keyboard.press('ArrowRight')
      await expect(page.getByRole('button', { name: /pdf Open$/ })).toBeVisible()
    },
    'its details': async (page) => {
      await button(page, 'Option').tap()
      await button(page, 'Details').tap()
    },
    'the library of documents': async (page) => {
      // Leads from the details back to the list, where the button for a new attachment stands.
      await page.keyboard.press('Escape')
      await page.keyboard.press('Escape')
      await page.getByTitle('Add new attachment.').tap()
      await page.getByRole('button', { name: /^Photos/ }).tap()
      // Repeats the way to the sources, because the Escapes of an earlier step have closed them.
      await button(page, 'Library').tap()
    },
    'what was chosen': async (page) => {
      await page.getByText('How to stack a pallet').tap()
      await button(page, 'Done').tap()
    },
  },
  'an order': {
    view: async (page) => {
      await startWork(page)
      await openOrders(page)
      await order(page, '09998').tap()
      await button(page, 'View').tap()
      await expect(field(page, 'Customer')).toBeVisible()
    },
    'a new one': async (page) => {
      // Back leaves the order that was only viewed; New order stands in the list.
      await button(page, 'Back').tap()
      await button(page, 'New order').tap()
      await expect(field(page, 'Customer')).toBeVisible()
    },
    'what is missing': (page) => button(page, 'Next').tap(),
    suggestions: async (page) => {
      // Sent key by key, because suggestions follow the typing. Two letters are enough for the
      // first of them.
      await field(page, 'Customer').pressSequentially('gr')
      await expect(page.getByRole('option').first()).toBeVisible()
    },
    'a lookup': async (page) => {
      // Replaces the gr of the step before by a whole code, so that no suggestions lie over the
      // boxes opened next.
      await enterInto(page, 'Customer', 'C1008')
      await page.getByText('Delivery', { exact: true }).tap()
      await page.getByText('Service', { exact: true }).tap()
      // Several fields may have a button of this name, so the field is picked first by the input
      // it holds and the button is sought within it.
      await page
        .locator('.field', { has: field(page, 'Bottle to taste') })
        .getByRole('button', { name: 'Choose from the list' })
        .tap()
    },
    'all boxes open': closePopup,
    lines: (page) => button(page, 'Next').tap(),
    'what an action asks': async (page) => {
      // The actions of the whole order, not of a line: no line is open yet.
      await button(page, 'Option').tap()
      await button(page, 'Change quantities').tap()
      await expect(field(page, 'Reason')).toBeVisible()
    },
    'a line': async (page) => {
      // Cancel drops the question, so the quantities of the lines remain unchanged for the steps
      // below.
      await button(page, 'Cancel').tap()
      await page.getByText('Delivery in cooled boxes').tap()
    },
    'what is known of its item': async (page) => {
      await button(page, 'Option').tap()
      await button(page, 'Additional details').tap()
      await expect(popup(page).getByText('Barcode')).toBeVisible()
    },
    'a tasting beside it': async (page) => {
      // Closes the details of the item but not the line, whose Option button is needed again.
      await closePopup(page)
      await button(page, 'Option').tap()
      await button(page, 'Plan a tasting').tap()
      await expect(field(page, 'Guests')).toBeVisible()
    },
    'its taxes': async (page) => {
      // With the tasting open beside the line there can be several buttons called Cancel; the
      // first in the document is taken. The line stays open, and its taxes are reached from it.
      await button(page, 'Cancel').first().tap()
      await page.getByRole('button', { name: /^Taxes/ }).tap()
    },
    'a tax': (page) => page.getByText('VAT on goods').tap(),
    'its deliveries': async (page) => {
      // Leaves the tax with Done, so the line is in view again with its group of deliveries.
      await button(page, 'Done').tap()
      await page.getByRole('button', { name: /^Deliveries/ }).tap()
    },
    'a delivery': (page) => button(page, 'Add').tap(),
    'leaving it': async (page) => {
      // The empty delivery is given up by its own Cancel, as Done would have to check it.
      await button(page, 'Cancel: New entry').tap()
      // Twice Done, out of the deliveries and out of the line; the words only name what is left
      // each time.
      for (const _ of ['deliveries', 'line']) await button(page, 'Done').tap()
      await button(page, 'Back').tap()
      // The first Back leads from the lines to the first page, and this one would leave the order,
      // which brings up the question the next step answers.
      await button(page, 'Back').tap()
    },
    summary: async (page) => {
      // Keep editing returns to the first page of the order, not to its lines. That is why Next is
      // needed once more before Finish.
      await message(page).getByRole('button', { name: 'Keep editing' }).tap()
      await button(page, 'Next').tap()
      await button(page, 'Finish').tap()
      await expect(page.getByText('Transaction Completed #ID')).toBeVisible()
    },
  },
  'a tasting': {
    'samples to choose from': async (page) => {
      await startWork(page)
      // The first match is taken, since a name may stand on the screen more than once, for
      // instance in the menu and in a heading.
      for (const name of ['Explorer', 'Visits', 'Tastings']) await page.getByText(name, { exact: true }).first().tap()
      await button(page, 'New tasting').tap()
      await enterInto(page, 'Customer', 'C1008')
      await button(page, 'Next').tap()
      await expect(page.getByRole('checkbox').first()).toBeVisible()
    },
    'which of them are shown': (page) => page.locator('.filterIcon').tap(),
    'cards with pictures': async (page) => {
      // Choosing All ends the filter that the step before has opened, and Previous leads back to
      // where the wines are.
      await page.getByRole('dialog').getByText('All', { exact: true }).tap()
      await button(page, 'Previous').tap()
      await button(page, 'Wines').tap()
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
  'a report': {
    'what it is about': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Reports', 'Sales by customer']) await page.getByText(name, { exact: true }).first().tap()
      // The name is filled in by the report itself. Once it is there, the form is ready for the
      // amount of the next step.
      await expect(field(page, 'Printed by')).toHaveValue('DEMO')
    },
    'what it warns of': async (page) => {
      // An amount so high that Ok brings a message instead of a document. It is left open, as it
      // is the screen to be looked at.
      await enterInto(page, 'Sales from, EUR', '2000000')
      await button(page, 'Ok').tap()
      await expect(message(page)).toBeVisible()
    },
  },
  'a talk about products': {
    'what can be shown': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Product talk']) await page.getByText(name, { exact: true }).first().tap()
      await button(page, 'Option').tap()
      await button(page, 'Brands').tap()
      await expect(page.getByText('New contents available')).toBeVisible()
    },
    'what is on the phone': async (page) => {
      // The brands can be looked at only after this; a later step opens one of them from what was
      // downloaded here.
      await button(page, 'Download').tap()
      await expect(page.getByText('Contents download completed.')).toBeVisible()
    },
    'one of the brands': async (page) => {
      await button(page, 'Back').tap()
      await enterInto(page, 'Customer', 'C1015')
      // One Next for each word, four in all. The words tell a reader where he is and are not
      // looked for on the page.
      for (const _ of ['people', 'questions', 'samples', 'brands']) await button(page, 'Next').tap()
      await page.getByText('Oliveto').tap()
    },
  },
  'a calendar': {
    'its month': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Visits', 'My plan']) await page.getByText(name, { exact: true }).first().tap()
      // The month is drawn before its entries arrive, so the twelve of them are waited for and not
      // just the calendar.
      await expect(page.locator('.planned')).toHaveCount(12)
    },
    'what is shown': (page) => button(page, 'What is shown').tap(),
    'its week': async (page) => {
      // What is shown was opened over the tabs and has to be closed before the week can be chosen.
      await closePopup(page)
      await page.getByRole('tab', { name: 'Week' }).tap()
    },
    'a day of it': (page) => page.locator('.day-cell-today').tap(),
    'a single day': async (page) => {
      // The day was opened from the week as a popup; the tab named Day shows a day as a view of
      // its own.
      await closePopup(page)
      await page.getByRole('tab', { name: 'Day' }).tap()
    },
    'another day': (page) => page.getByTitle('Select Date').tap(),
  },
  'visits on a map': {
    'one of them': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Visits', 'Visits on the map']) await page.getByText(name, { exact: true }).first().tap()
      // The pattern takes only names made of Visit and a number, from start to end, so other
      // buttons that begin with Visit don't count. Of these the last in the document is chosen.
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
      for (const name of ['Explorer', 'Sales', 'Customers & contacts']) await page.getByText(name, { exact: true }).first().tap()
      await page.getByText('Café Grünwald').tap()
      await button(page, 'More actions').tap()
      // Sought within the popup, because the word Edit may also stand on the page below it.
      await popup(page).getByText('Edit', { exact: true }).tap()
      // One loaded tile is enough to show that the map is being drawn and is no longer an empty
      // box.
      await expect(page.locator('.leaflet-tile-loaded').first()).toBeVisible()
    },
    'on the map': async (page) => {
      await button(page, 'Position').tap()
      // The field is filled from the position, so a value with München in it means that the place
      // has been turned into an address.
      await expect(popup(page).getByRole('combobox')).toHaveValue(/München/)
    },
  },
  'a day’s route': {
    'on the map': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Visits', 'Visit reports']) await page.getByText(name, { exact: true }).first().tap()
      // Only rows that carry this attribute are taken, so a row without a record behind it is
      // passed over.
      await page.locator('.row[feeddatajson]').first().tap()
      await button(page, 'More actions').tap()
      await popup(page).getByText('Edit', { exact: true }).tap()
      await button(page, 'Route').tap()
      // Each stop of the route has its own button to take it out, so three buttons mean that the
      // three stops have arrived.
      await expect(page.getByRole('button', { name: /^Take out .*, / })).toHaveCount(3)
    },
  },
  'the dashboard': {
    'its first page': async (page) => {
      await startWork(page)
      // Handed over as text, because the function exists only in the page: as a TypeScript
      // function this call would need a declaration here.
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
      // First the regions, then the scope beneath them. Cancel leaves the scope as it was, so the
      // dashboard opened next isn't narrowed by it.
      await closePopup(page)
      await button(page, 'Cancel').tap()
      await page.evaluate("redirectDashboard('3')")
      await expect(page.getByText('Returns by reason')).toBeVisible()
    },
    'one of its figures': (page) => page.getByRole('cell', { name: '8,127.80' }).tap(),
    'another report in its place': async (page) => {
      await button(page, 'Link Report').tap()
      await expect(page.getByText('Say first what you want to see.')).toBeVisible()
    },
  },
  'dashboards of the component host': {
    'calls by day': async (page) => {
      await startWork(page)
      await page.evaluate("redirectDashboard('2')")
      // The days are closed at first; the next step needs a row from inside one of them.
      await button(page, 'Expand All').tap()
    },
    'what lies behind a call': async (page) => {
      await page.locator('.timeline .row').first().tap()
      await expect(page.getByRole('heading', { name: 'Call History' })).toBeVisible()
    },
    uploads: async (page) => {
      // The button carries the name of the page that is shown and opens the choice of the others.
      // Uploads is therefore sought in the popup.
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
      // Again the button is called after the page in view. Further down it is pressed as Tables,
      // because this step has changed the page.
      await button(page, 'Charts').tap()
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
      // Goes straight to another dashboard, so the popup that may be open from the page before
      // doesn't matter.
      await page.evaluate("redirectDashboard('8')")
      await button(page, 'Sessions of Søren Kjær-Nielsen').tap()
    },
  },
  'a picking list': {
    'its way': async (page) => {
      await startWork(page)
      // Opens the list by a function of the page, so the group doesn't have to go through the
      // warehouse and its menus.
      await page.evaluate("openTransactionsClient('picking_list')")
      await page.getByText('PL-0731').tap()
      await button(page, 'View').tap()
      // The name holds the place, the item and the number of cases. Waiting for it in full means
      // that the stop is there with its contents.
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
      // Ends the choosing of several, so that the tap on a record opens it.
      await page.keyboard.press('Escape')
      await page.getByText('Gourmet Ülikooli').tap()
      // The lines of the record are folded away at first, and Bergkäse is one of them.
      await button(page, '2 lines').tap()
      await expect(page.getByText('Bergkäse')).toBeVisible()
    },
    'why it is rejected': (page) => button(page, 'Reject').tap(),
  },
  'talking with colleagues': {
    'a group': async (page) => {
      await startWork(page)
      // Three levels, each opened from the one before, down to the group whose posts the next
      // steps use.
      for (const name of ['Social', 'My Groups', 'Cold store Århus']) await page.getByText(name, { exact: true }).tap()
      await expect(page.getByRole('button', { name: /who reacted/ }).first()).toBeVisible()
    },
    'a new post': (page) => button(page, 'Add photos and files').tap(),
    'who reacted': async (page) => {
      // The popup for a new post is closed without sending anything, so the posts of the group
      // stay as they were.
      await page.keyboard.press('Escape')
      await page
        .getByRole('button', { name: /who reacted/ })
        .first()
        .tap()
    },
    comments: async (page) => {
      await page.keyboard.press('Escape')
      await button(page, 'Comments').first().tap()
      // Waits for a Reply within the popup, so the comments themselves have come and not only
      // their frame.
      await expect(popup(page).getByRole('button', { name: 'Reply' }).first()).toBeVisible()
    },
    sharing: async (page) => {
      await closePopup(page)
      await button(page, 'Share').first().tap()
      // One letter is enough for the first people to be offered.
      await page.getByRole('combobox').fill('d')
      await expect(page.getByRole('option').first()).toBeVisible()
    },
    'a meeting': async (page) => {
      // Cancel is sought in the popup of the sharing, so nothing is shared and the page is free
      // for the meeting.
      await popup(page).getByRole('button', { name: 'Cancel' }).tap()
      await button(page, 'Meeting').tap()
    },
    'one for later': (page) => page.getByText('Schedule for later').tap(),
    'documents of a group': async (page) => {
      await page.keyboard.press('Escape')
      await page.getByText('Contents', { exact: true }).tap()
    },
  },
  surveys: {
    'their list': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Coaching', 'Surveys']) await page.getByText(name, { exact: true }).tap()
      await expect(page.getByText('Van check before the tour')).toBeVisible()
    },
    'one of them': async (page) => {
      await page.getByText('Field coaching').tap()
      await expect(page.getByText('Before the visit')).toBeVisible()
    },
    'what is meant by a question': (page) => button(page, 'What is meant by question 3').tap(),
    'a missing answer': async (page) => {
      await closePopup(page)
      // Looks in the footer, so that only the Save of the survey is pressed. The questions are
      // still unanswered, so it is refused.
      await page.getByRole('contentinfo').getByRole('button', { name: 'Save' }).tap()
      // Taps the message away, because the screen wanted here is the form with the missing answer
      // marked.
      await message(page).getByRole('button').tap()
    },
  },
  assessments: {
    'whom to assess': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Coaching', 'Assessments']) await page.getByText(name, { exact: true }).tap()
      await page.getByText('Field coaching').first().tap()
      await expect(page.getByRole('option').first()).toBeVisible()
    },
    'what is known of him': async (page) => {
      // Part of the name is enough to find the option, so what stands beside Müge in it needn't be
      // known.
      await page.getByRole('option', { name: 'Müge' }).tap()
      await expect(page.getByText('Prepares visits')).toBeVisible()
    },
    'other periods': (page) => button(page, 'Other periods').tap(),
    'what was agreed': async (page) => {
      // Closes the other periods first; Cancel then gives up the assessment without saving it.
      await page.keyboard.press('Escape')
      await button(page, 'Cancel').tap()
      // On a tablet the menu stands beside the list.
      if (!(await page.getByText('What was agreed', { exact: true }).isVisible())) await button(page, 'Back').tap()
      await page.getByText('What was agreed', { exact: true }).tap()
      await expect(page.getByRole('switch').first()).toBeVisible()
    },
  },
  notifications: {
    'their list': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Notifications']) await page.getByText(name, { exact: true }).tap()
      await expect(button(page, 'Clear All')).toBeVisible()
    },
  },
  'looking for records': {
    'what is looked for': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Sales', 'Find records']) await page.getByText(name, { exact: true }).first().tap()
      await page.getByLabel('Search in').selectOption({ label: 'Invoices' })
      await expect(button(page, 'Search')).toBeVisible()
    },
    'a filter of one’s own': (page) => button(page, 'Add filter').tap(),
  },
  'a process': {
    'its first page': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Sales', 'Customers & contacts']) await page.getByText(name, { exact: true }).first().tap()
      await button(page, 'Reminders').tap()
      await enterInto(page, 'Pay until', '31-Dec-2030')
      // The subject takes up the year of the date just entered, 2030. Until it does, the page is
      // still working on the date.
      await expect(field(page, 'Subject')).toHaveValue(/2030/)
    },
    'what it works on': async (page) => {
      await button(page, 'Next').tap()
      // The next page lists what the reminders are for, and each entry can be ticked. This step
      // only looks and sends none.
      await expect(page.getByRole('checkbox').first()).toBeVisible()
    },
  },
  'a wizard': {
    'its first page': async (page) => {
      await startWork(page)
      await page.getByText('Explorer', { exact: true }).tap()
      await page.getByText('Return of goods').tap()
      await enterInto(page, 'Customer', 'C1008')
      // The pattern asks for one character, whatever it is: the name must have come for C1008
      // before Next is pressed.
      await expect(field(page, 'Name')).toHaveValue(/./)
    },
    'its second page': (page) => button(page, 'Next').tap(),
  },
  'the library of documents': {
    'all of them': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Field force', 'Content Library']) await page.getByText(name, { exact: true }).first().tap()
      await expect(button(page, 'Add')).toBeVisible()
    },
    'how they are shown': (page) => button(page, 'How it is shown').tap(),
    'what was found': async (page) => {
      // Closes the choice of views, which would otherwise stand before the search field.
      await page.keyboard.press('Escape')
      await page.getByPlaceholder('Search (Documents)').fill('coffee')
    },
    'what can be done with one': (page) => button(page, 'What to do with it').first().tap(),
    'to what it can be linked': async (page) => {
      await button(page, 'Associate').tap()
      await expect(popup(page).getByText('Sales orders')).toBeVisible()
    },
    'the orders that have it': async (page) => {
      // Chosen in the popup, because the next screen lists the orders that have the document,
      // SO-09987 among them.
      await popup(page).getByText('Sales orders').tap()
      await expect(page.getByText('SO-09987')).toBeVisible()
    },
    'its pages': async (page) => {
      await page.getByText('SO-09987').tap()
      // Counting starts at zero, so this is the sixth canvas. Waiting for the first would show a
      // document that is still being drawn.
      await expect(page.locator('canvas').nth(5)).toBeVisible()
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
      // The comma and the town are part of an address, so the place is shown with more than its
      // name.
      await expect(page.getByText(/, München/)).toBeVisible()
    },
    'on the map': async (page) => {
      await button(page, 'Map').tap()
      await expect(page.locator('.mapPin').last()).toBeVisible()
      // Pins come late and one after another, so the last is waited for before it is tapped; its
      // window is the screen wanted here.
      await page.locator('.mapPin').last().tap()
      await expect(page.locator('.mapWindow')).toBeVisible()
    },
  },
  'a presentation': {
    'its form': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Field force', 'Presentations']) await page.getByText(name, { exact: true }).first().tap()
      await button(page, 'Add').tap()
      await field(page, 'Description').fill('Spring tasting')
      await page.getByLabel('Audience').selectOption('Customer Code')
    },
    'its brands': async (page) => {
      await button(page, 'Next').tap()
      await expect(page.getByText('Château Pérignac')).toBeVisible()
    },
    'documents of a brand': (page) => page.getByText('Oliveto').tap(),
    'its order': async (page) => {
      // The documents of the brand are closed with nothing changed, as the Order button lies on
      // the page beneath.
      await closePopup(page)
      await button(page, 'Order').tap()
    },
    'in the list': async (page) => {
      // This Done belongs to the popup with the order, the next one to the presentation. Without
      // the first, the second would be covered.
      await popup(page).getByRole('button', { name: 'Done' }).tap()
      await button(page, 'Done').tap()
      await expect(page.getByText('Changed.')).toBeVisible()
    },
  },
  courses: {
    'all of them': async (page) => {
      await startWork(page)
      await page.evaluate("redirectDashboard('10')")
      await expect(page.getByText('Coffee: from bean to cup')).toBeVisible()
    },
    'the films of one': async (page) => {
      await page.getByText('Coffee: from bean to cup').tap()
      await expect(page.getByText('Green beans')).toBeVisible()
    },
    'its questions': async (page) => {
      // Jumps ahead in the film and plays on from there, so nobody sits through what comes before.
      // The promise of play is fulfilled when the film starts, not when it ends.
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
      for (const name of ['Explorer', 'Field force', 'My QR code']) await page.getByText(name, { exact: true }).first().tap()
      await expect(page.getByText('QR will expire in')).toBeVisible()
    },
    'labels of a shipping notice': async (page) => {
      // More than one Back may be in the document, one for each open level; the last of them is
      // taken.
      await button(page, 'Back').last().tap()
      await page.getByText('Shipping notices').tap()
      await page.getByRole('searchbox', { name: 'Number of the notice' }).fill('R-0050')
      // The number is looked up only at Enter, and the three labels are the sign that the notice
      // was found.
      await page.keyboard.press('Enter')
      await expect(page.getByText('3 labels')).toBeVisible()
    },
    'which are made anew': (page) => button(page, 'Regenerate').tap(),
    'what was tagged': async (page) => {
      // The question whether to make the labels anew is answered with Cancel, so the codes already
      // given out are not touched.
      await button(page, 'Cancel').tap()
      await button(page, 'Back').last().tap()
      await page.getByText('My Tagging').tap()
      await expect(page.getByText('Nothing is tagged yet')).toBeVisible()
    },
  },
  groups: {
    'a new one': async (page) => {
      await startWork(page)
      for (const name of ['Social', 'My Groups']) await page.getByText(name, { exact: true }).tap()
      // The new group is never saved: the two steps after this one only turn to its other tabs.
      await button(page, 'New').tap()
    },
    'its members': (page) => page.getByRole('tab', { name: 'Members' }).tap(),
    'what holds there': (page) => page.getByRole('tab', { name: 'Settings' }).tap(),
  },
  circles: {
    'one of his own': async (page) => {
      await startWork(page)
      for (const name of ['Social', 'My Circle']) await page.getByText(name, { exact: true }).tap()
      await page.getByTitle('Tasting team').tap()
    },
    'what it is': async (page) => {
      // The circle was opened to be read; its name becomes a field only with Modify.
      await button(page, 'Modify').tap()
      await expect(page.getByLabel('Circle Name')).toBeVisible()
    },
    'who belongs to it': (page) => page.getByRole('tab', { name: 'Users' }).tap(),
  },
  'without a network': {
    'kept on the phone': async (page) => {
      await startWork(page)
      // Only after signing in, which needs the server. The order entered next can then not be sent
      // and stays on the phone, and the two steps below find it waiting there.
      await goUnderground(page)
      await keepOrder(page, 'C1008')
    },
    'waiting entries': openWaiting,
    'one to delete': (page) =>
      waiting(page)
        .getByRole('button', { name: /^Delete/ })
        .tap(),
  },
  'the assistant': {
    'its greeting': async (page) => {
      await startWork(page)
      await button(page, 'Your details').tap()
      await button(page, 'Assistant').tap()
      await expect(button(page, 'Stock of an item')).toBeVisible()
    },
    'a table': async (page) => {
      await button(page, 'Who owes us money').tap()
      // The total is waited for, as a table with rows but without it would not yet be complete.
      await expect(page.getByRole('row', { name: /^Total/ })).toBeVisible()
    },
    'all questions': (page) => button(page, 'All questions').tap(),
    'one with gaps': (page) => button(page, 'Sales of a customer').tap(),
    'what can be put into a gap': async (page) => {
      // Typed without the accent, and Café Grünwald must still be offered: caf finds Caf in
      // whatever case.
      await field(page, 'Customer').fill('caf')
      await expect(button(page, 'Café Grünwald')).toBeVisible()
    },
  },
  'a new password': {
    'its rules': async (page) => {
      await startWork(page)
      await button(page, 'Your details').tap()
      await button(page, 'Change Password').tap()
      // Only this field is filled, so the rules can be seen against a short password. The next
      // step presses Change with the form in this state and looks at what it complains of.
      await field(page, 'New password').fill('Jolly7')
    },
    'what is wrong with it': (page) => button(page, 'Change').tap(),
  },
  'a customer’s card': {
    'from an order': async (page) => {
      await startWork(page)
      await openOrders(page)
      await order(page, '10000').tap()
      await button(page, 'Account').tap()
      // The card fills from the server after it has opened, so one of its figures is waited for
      // and not just the popup.
      await expect(popup(page).getByText('Due till date')).toBeVisible()
    },
  },
  invitations: {
    'their list': async (page) => {
      await startWork(page)
      for (const name of ['Explorer', 'Sales', 'Invitations']) await page.getByText(name, { exact: true }).first().tap()
      await expect(page.getByRole('button', { name: /Registered/ }).first()).toBeVisible()
    },
    'one that was sent': (page) =>
      page
        .getByRole('button', { name: /Invited/ })
        .first()
        .tap(),
    'a new one': async (page) => {
      await popup(page).getByRole('button', { name: 'Cancel' }).tap()
      // This Invite stands on the page and opens an empty form. The last step presses the one
      // inside the popup, which has the same name.
      await button(page, 'Invite').tap()
    },
    'what is missing': (page) => popup(page).getByRole('button', { name: 'Invite' }).tap(),
  },
  'documents in a page of others': {
    'the page, with a list': async (page) => {
      // Signs in by a request that shares its cookies with the page. It has to come before goto,
      // or the page would open for nobody.
      await enter('DEMO', page.request)
      await page.goto('/zynpluginext/')
      await button(page, 'List of documents').tap()
      await expect(page.getByText('IMG_2031.jpg')).toBeVisible()
    },
    'who has looked at them': async (page) => {
      await button(page, 'getDocUsageLogDetailsWidget').tap()
      await page.getByRole('button', { name: /From bean to cup/ }).tap()
    },
    'a chosen picture': async (page) => {
      await button(page, 'Add a document').tap()
      await page.getByRole('button', { name: /^Photos/ }).tap()
      // The wait begins before the tap, because a file chooser that opened earlier would be
      // missed. The path below is read from the folder in which the tests are started.
      const chooser = page.waitForEvent('filechooser')
      await page.getByRole('button', { name: /^Select File/ }).tap()
      await (await chooser).setFiles('standin/server/companies/sample/documents/CARTON.jpg')
    },
    'the same, large': (page) => button(page, 'Show large: CARTON.jpg').tap(),
    'what is cut out of it': async (page) => {
      await button(page, 'Crop').tap()
      // The button can be used only when the picture is ready to be cut, so this waits for the
      // picture as well.
      await expect(button(page, 'Zoom in')).toBeEnabled()
    },
  },
  'the trial page of components': {
    // The page as it is, with nothing opened. The entries below load it again through place and so
    // don't depend on this one.
    controls: (page) => page.goto('/hostplugin/'),
    'a lookup': place('Several wines'),
    'at the edge': place('At the edge'),
    'over the window': place('Over the window'),
    'beside its button': place('Beside its button'),
    'a question': place('A question'),
    'fields of a report': place('Fields'),
    'the name of a layout': place('Save'),
  },
}
