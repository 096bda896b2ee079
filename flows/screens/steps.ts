import type { Locator, Page } from 'playwright/test'

export type Step = (page: Page) => Promise<unknown>
/** Screens and popups that follow one another, each with the steps that lead to it from the one before it. */
export type Ways = Record<string, Record<string, Step>>

export const popup = (page: Page): Locator => page.getByRole('dialog')
export const closePopup: Step = (page) => popup(page).getByRole('button', { name: 'Close' }).first().tap()
