/*
 * Loads an icon and a logo from a server that answers, then asks again at an address meant to
 * fail, so that the second answers have to come from what was kept.
 */
import { expect, test } from 'vitest'
import '../../standin/phone/phone.ts'
import { session } from '../core/session.ts'
import { applicationIcon, clientLogo } from './images.ts'

/**
 * `decode` rejects for a broken picture, so an address that leads nowhere fails here.
 */
const width = async (address: string): Promise<number> => {
  const picture = Object.assign(new Image(), { src: address })
  await picture.decode()
  return picture.naturalWidth
}

test('a picture that came once is there without a network, and one that nobody has is none', async () => {
  session.server.hostUrl = location.origin
  // The sample company's logo is a drawing, though its address ends as a picture's.
  const [icon, logo] = [await applicationIcon('SFA'), await clientLogo()]
  expect(Math.min(await width(icon), await width(logo))).toBeGreaterThan(0)

  session.server.hostUrl = 'http://localhost:1'
  expect([await applicationIcon('SFA'), await clientLogo(), await applicationIcon('NONE')]).toEqual([icon, logo, ''])
})
