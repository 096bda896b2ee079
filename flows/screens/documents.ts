/*
 * Goes through the documents of an order, the library, and a page that has the document widgets
 * built in. The first two ways begin with startWork, the third with enter and a page of its own.
 * Within a way every step needs the screen the one before left, so popups are put away with Escape
 * before something beneath them is tapped.
 */
import { expect } from 'playwright/test'
import { enter } from '../../standin/server/instructions.ts'
import { button, followMenus, openAttachments, openOrders, startWork } from '../goToWork.ts'
import { popup, type Ways } from './steps.ts'

export const documents: Ways = {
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
      // The two steps before each opened something over the list, so Escape is pressed once for
      // each before the photo can be tapped.
      await page.keyboard.press('Escape')
      await page.keyboard.press('Escape')
      await page.getByTitle('IMG_2031.jpg').tap()
      await expect(button(page, 'Option')).toBeVisible()
    },
    'what can be done with it': (page) => button(page, 'Option').tap(),
    'a paper': async (page) => {
      await page.keyboard.press('Escape')
      // The first Escape leaves the options but keeps the photo open. Two arrows then lead from it
      // to the paper, which ties this step to the order of the order's documents.
      for (const _ of [1, 2]) await page.keyboard.press('ArrowRight')
      await expect(page.getByRole('button', { name: /pdf Open$/ })).toBeVisible()
    },
    'its details': async (page) => {
      await button(page, 'Option').tap()
      await button(page, 'Details').tap()
    },
    'the library of documents': async (page) => {
      await page.keyboard.press('Escape')
      await page.keyboard.press('Escape')
      await page.getByTitle('Add new attachment.').tap()
      await page.getByRole('button', { name: /^Photos/ }).tap()
      await button(page, 'Library').tap()
    },
    'what was chosen': async (page) => {
      await page.getByText('How to stack a pallet').tap()
      await button(page, 'Done').tap()
    },
  },
  'the library of documents': {
    'all of them': async (page) => {
      await startWork(page)
      await followMenus(page, 'Explorer', 'Field force', 'Content Library')
      await expect(button(page, 'Add')).toBeVisible()
    },
    'how they are shown': (page) => button(page, 'How it is shown').tap(),
    'what was found': async (page) => {
      await page.keyboard.press('Escape')
      await page.getByPlaceholder('Search (Documents)').fill('coffee')
    },
    'what can be done with one': (page) => button(page, 'What to do with it').first().tap(),
    'to what it can be linked': async (page) => {
      await button(page, 'Associate').tap()
      await expect(popup(page).getByText('Sales orders')).toBeVisible()
    },
    'the orders that have it': async (page) => {
      await popup(page).getByText('Sales orders').tap()
      await expect(page.getByText('SO-09987')).toBeVisible()
    },
    'its pages': async (page) => {
      await page.getByText('SO-09987').tap()
      // nth counts from zero, so this waits for the sixth canvas: a document with five pages or
      // fewer would fail here.
      await expect(page.locator('canvas').nth(5)).toBeVisible()
    },
  },
  'documents in a page of others': {
    'the page, with a list': async (page) => {
      // Requests made through page.request share their cookies with the page, so what enter
      // obtains there holds for the goto that follows.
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
      // The wait has to begin before the tap that opens the chooser, or the event could pass
      // unnoticed. It is not awaited yet, since the tap would then never be reached.
      const chooser = page.waitForEvent('filechooser')
      await page.getByRole('button', { name: /^Select File/ }).tap()
      // The path is relative to the folder the run is started from. The next step finds the
      // picture by its file name, so another file means changing both.
      await (await chooser).setFiles('standin/server/companies/sample/documents/CARTON.jpg')
    },
    'the same, large': (page) => button(page, 'Show large: CARTON.jpg').tap(),
    'what is cut out of it': async (page) => {
      await button(page, 'Crop').tap()
      // Being visible is not enough here: the step ends when zooming can be used.
      await expect(button(page, 'Zoom in')).toBeEnabled()
    },
  },
}
