/*
 * Opens the assistant, the card of a customer and the trial page of components. The first two ways
 * build up a state step by step, starting with startWork. The steps of the trial page load it
 * afresh instead, so none of them depends on what another left open.
 */
import { expect } from 'playwright/test'
import { button, field, message, openOrders, order, startWork } from '../goToWork.ts'
import { popup, type Step, type Ways } from './steps.ts'

/** By a button of the trial page of components. */
const place =
  (name: string): Step =>
  async (page) => {
    await page.goto('/hostplugin/')
    await button(page, name).first().tap()
    // Some buttons bring up a popup and others a message, so either will do. If both were visible
    // at once, the check would fail for having two matches.
    await expect(popup(page).or(message(page))).toBeVisible()
  }

export const components: Ways = {
  'the assistant': {
    'its greeting': async (page) => {
      await startWork(page)
      await button(page, 'Your details').tap()
      await button(page, 'Assistant').tap()
      await expect(button(page, 'Stock of an item')).toBeVisible()
    },
    'a table': async (page) => {
      await button(page, 'Who owes us money').tap()
      await expect(page.getByRole('row', { name: /^Total/ })).toBeVisible()
    },
    'all questions': (page) => button(page, 'All questions').tap(),
    'one with gaps': (page) => button(page, 'Sales of a customer').tap(),
    'what can be put into a gap': async (page) => {
      // Part of a name is typed, and the customer has to turn up among the suggestions: "caf"
      // finds "Café Grünwald".
      await field(page, 'Customer').fill('caf')
      await expect(button(page, 'Café Grünwald')).toBeVisible()
    },
  },
  'a customer’s card': {
    'from an order': async (page) => {
      await startWork(page)
      await openOrders(page)
      await order(page, '10000').tap()
      await button(page, 'Account').tap()
      await expect(popup(page).getByText('Due till date')).toBeVisible()
    },
  },
  'the trial page of components': {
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
