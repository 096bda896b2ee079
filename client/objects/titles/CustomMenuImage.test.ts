/*
 * Checks the initials that stand in for a picture and how a loaded picture replaces them. The
 * second test sets the host address in the shared session before it builds its icons.
 */
import { expect, test } from 'vitest'
import { session } from '../../core/session.ts'
import { CustomMenuImage } from './CustomMenuImage.ts'
import { ZynFeedIconGen } from './ZynFeedIconGen.ts'

test.each([
  ['sales order', 'SO'],
  ['SALES', 'S'],
  [' stock-take  by hand', 'SB'],
  ['cost_centre:north', 'CC'],
  ['"Wine" & cheese', 'WC'],
  ['null', 'I'],
])('"%s" without a picture shows "%s"', (name, initials) => {
  // The name "null" counts as empty, so its initial comes from the object name ITEM, cut to one
  // letter.
  const { element } = new CustomMenuImage('', { name, objectName: 'ITEM' })
  expect([element.textContent, element.classList.contains('noImgFound')]).toEqual([initials, true])
})

test('a picture takes the place of the initials once it is there; one that fails leaves them', async () => {
  session.server.hostUrl = location.origin
  const icon = (file: string) =>
    new CustomMenuImage('image', { name: 'Sales', objectName: 'sales', realPath: `/vetra/images/apps/${file}` })
  // Each address is put together in the constructor, so the host must be known by now.
  const [there, missing] = [icon('SFA.png').element, icon('NONE.png').element]
  await expect.poll(() => there.querySelector('img')?.naturalWidth).toBeGreaterThan(0)
  expect([there.className, missing.textContent]).toEqual(['mark square', 'S'])

  // Initials come from the second argument; where that is "null", no icon is made.
  const person = ZynFeedIconGen.addFeed('E 12', 'Åse Lund', 'images/users')
  expect(person?.element.textContent).toBe('ÅL')
  expect(ZynFeedIconGen.addFeed('E12', 'null', 'images/users')).toBeUndefined()
})
