/*
 * Opens the user panel by a double tap while the component host is still loading, then lets the
 * host arrive and checks which entries appear. It ends by closing the panel with Escape.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { addScreens } from '../../core/screens.ts'
import { showUser } from '../../device/showUser.ts'

class Home extends WallToWallPanel {
  protected draw = (): string => 'Home'
}

test('a double tap on his picture opens the panel of a user once, with what the component host has once it is there', async () => {
  let come = (): void => {}
  // The script stays unloaded until the test calls `come`, which gives time to look at the panel
  // without hosted entries.
  vi.stubGlobal('loadHostScript', () => new Promise<void>((done) => (come = done)))
  openStartPage()
  addScreens({ userInfo: () => import('./ZynUserInfo.ts') })
  const home = new Home('Home')
  showUser(home)
  home.enter()
  await page.getByRole('button', { name: 'Your details' }).dblClick()
  const panel = page.getByRole('dialog')
  await expect.element(panel.first()).toBeVisible()
  const places = panel.getByRole('button', { name: 'My Places' })
  expect(places.query()).toBeNull()
  // Must be there before `come`, since the panel asks for components as soon as the host has
  // loaded.
  vi.stubGlobal('HostPlugin', { has: (name: string) => name === 'place-time-entity' })
  come()
  await expect.element(places).toBeVisible()
  // The host has one component, so the entry of another must stay away.
  expect(panel.getByRole('button', { name: 'Assistant' }).query()).toBeNull()
  await userEvent.keyboard('{Escape}')
  await expect.element(panel).not.toBeInTheDocument()
  home.leave()
})
