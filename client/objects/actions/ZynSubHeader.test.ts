/*
 * Checks how the bar divides its links between buttons and the menu, and what it counts as
 * widgets. The first test presses real buttons in a browser page, so its bar has to be in the
 * document; the second only reads the count.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { readLink } from '../../../wire/details/LinkActionInfoBean.ts'
import { ZynSubHeader } from './ZynSubHeader.ts'

/**
 * An empty element gives a bean with all its fields, of which the tests set just two.
 */
const link = (title: string, linkType: string): LinkActionInfoBean => ({ ...readLink(document.createElement('link')), title, linkType })
const links = [link('View', '1'), link('Edit', '2'), link('Sales', '3'), link('Add', '4'), link('Approve', '6'), link('Route', '5')]

test('four links stand side by side, the others in a menu; a record that is edited needs no link for it', async () => {
  const follow = vi.fn()
  const left = new AbortController()
  const bar = new ZynSubHeader({ object: 'sales_order', links, editFlag: 'E', follow, until: left.signal })
  document.body.append(bar.element)
  const names = [...bar.element.querySelectorAll('button')].map(({ title }) => title)
  // Of six links "Edit" drops out, four become buttons and "Route" goes into the menu. The count
  // is 5 because it includes "Route" but not the "Option" button.
  expect([names, bar.widgetCount]).toEqual([['View', 'Sales', 'Add', 'Approve', 'Option'], 5])
  await page.getByTitle('Option').click()
  await page.getByText('Route').click()
  expect(follow).toHaveBeenCalledWith(links[5])
  left.abort()
  bar.element.remove()
})

test('a bar with nothing in it is known by its count', () => {
  const bar = new ZynSubHeader({ object: 'item', links: [], follow: () => {}, until: new AbortController().signal })
  expect(bar.widgetCount).toBe(0)
})
