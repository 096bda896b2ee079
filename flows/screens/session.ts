/*
 * Takes a user from the login through the choice of application and site to his first page, then
 * through his details, his menu, signing out and a change of password. Only the first group starts
 * at the bare login; the other two let startWork do the signing in.
 */
import { expect } from 'playwright/test'
import { button, field, message, savePassword, signIn, signOut, startWork } from '../goToWork.ts'
import type { Ways } from './steps.ts'

export const session: Ways = {
  'signing in': {
    login: (page) => page.goto('/'),
    'a wrong password': async (page) => {
      await signIn(page, 'DEMO', 'wrong')
      await expect(message(page)).toBeVisible()
    },
    'a forgotten password': async (page) => {
      // The message about the wrong password lies over the form and has to be confirmed before the
      // link below it can be reached.
      await message(page).getByRole('button').tap()
      await button(page, 'Forgot password?').tap()
      await expect(page.getByLabel('New Password')).toBeVisible()
    },
    'the offer to save the password': async (page) => {
      // Loading the page anew leaves the form for a forgotten password. The message after this
      // sign-in is the offer to save, which the next step, savePassword, deals with.
      await page.goto('/')
      await signIn(page)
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
      await page.keyboard.press('Escape')
      await button(page, 'Menu').first().tap()
    },
    'all of the menu': (page) => page.getByRole('tab', { name: 'Show all' }).tap(),
    connections: async (page) => {
      // The menu is still open over the page, so it is closed before signing out.
      await page.keyboard.press('Escape')
      await signOut(page)
      await expect(page.getByText('SFA [')).toBeVisible()
    },
    'a connection to change': (page) => button(page, 'Edit').tap(),
  },
  'a new password': {
    'its rules': async (page) => {
      await startWork(page)
      await button(page, 'Your details').tap()
      await button(page, 'Change Password').tap()
      // The password is only typed here. The next step taps Change, and that brings up what is
      // wrong with it.
      await field(page, 'New password').fill('Jolly7')
    },
    'what is wrong with it': (page) => button(page, 'Change').tap(),
  },
}
