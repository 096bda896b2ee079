/*
 * Builds the panel from two connections and looks for a busy tile right after enter(), the sign
 * that the first one opened unasked. What decides is whether user and label of the two read the
 * same.
 */
import { expect, test } from 'vitest'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import type { StoredConnection } from './StoredConnection.ts'
import { ZynApplicationsPanel } from './ZynApplicationsPanel.ts'

const own = { curUser: 'DEMO', curDescrLable: 'Sales', currhostUrl: 'https://orders.tornholm.example' }

test.each<[string, StoredConnection, boolean]>([
  ['another application', { ...own, curDescrLable: 'Warehouse' }, true],
  ['a namesake at another server', { ...own, currhostUrl: 'https://orders.tornho1m.example' }, false],
])('beside %s the connection of the last time opens by itself: %3$s', (_, other, isOpened) => {
  openStartPage()
  // Makes opening wanted in both rows, as isFirstList is true for the first panel alone.
  session.redirectPath = 'orders'
  const tiles = [own, other].map((record, index) => ({ key: String(index), record, mark: document.createElement('span') }))
  const panel = new ZynApplicationsPanel(tiles)
  panel.enter()
  expect(panel.element.querySelector('[aria-busy="true"]') !== null).toBe(isOpened)
  panel.leave()
  session.redirectPath = ''
})
