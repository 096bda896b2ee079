/*
 * Checks at which address a link's picture is sought, and what takes its place when it fails to
 * load. Addresses are set asynchronously, hence the polling.
 */
import { expect, test } from 'vitest'
import { readLink } from '../../../wire/details/LinkActionInfoBean.ts'
import { setIconLabel } from './linkIcons.ts'

/**
 * Kind 5 has no drawing of its own, so an image of "null" still leads to the picture made from the
 * title.
 */
const drawn = (image: string, linkType = '5') =>
  setIconLabel({ ...readLink(document.createElement('link')), title: 'Route', image, linkType }, 'visit') as HTMLImageElement | SVGElement

test.each([
  ['images/a.png', '/vetra/images/a.png'],
  ['/resource/b.png', '/vetra/resource/b.png'],
  ['/vetra/x.png', '/vetra/x.png'],
  ['vetra/x.png', '/vetra/x.png'],
  ['null', '/vetra/CustomMenuImageServlet?fldValue=Route&object=&objName=visit'],
])('the picture "%s" lies at %s', async (image, address) => {
  const picture = drawn(image)
  await expect.poll(() => picture.getAttribute('src')).toBe(address)
})

test('a picture that does not come gives way to one of the name, and then to the own drawing', async () => {
  const place = document.createElement('span')
  const picture = drawn('gone.png', '1')
  // The picture needs a parent, for `replaceWith` does nothing to an element that stands nowhere.
  place.append(picture)
  await expect.poll(() => picture.getAttribute('src')).toContain('gone.png')
  // Each error moves on to the next path; after the second none is left.
  picture.dispatchEvent(new Event('error'))
  await expect.poll(() => picture.getAttribute('src')).toContain('fldValue=Route')
  picture.dispatchEvent(new Event('error'))
  await expect.poll(() => place.firstElementChild?.nodeName).toBe('svg')
})
