/*
 * Checks that pictures outlast the network and are not fetched twice, with a spy on `fetch` that
 * either fails each request or counts them. The module under test remembers downloads between
 * tests, so each test asks for pictures of its own.
 */
import { expect, test, vi } from 'vitest'
import '../../../standin/phone/phone.ts'
import { session } from '../../core/session.ts'
import { applicationIcon, clientLogo, downloadUserImage, menuIcon } from './images.ts'

/**
 * Decoding rejects what the browser can't show, so a width proves a real picture and not just some
 * address.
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

  const person = await downloadUserImage('DEMO')
  const sent = vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  // Both copies are read from the phone; NONE has neither a copy nor an answer, which gives an
  // empty address instead of an error.
  expect([await applicationIcon('SFA'), await clientLogo(), await applicationIcon('NONE')]).toEqual([icon, logo, ''])
  expect([await downloadUserImage('DEMO'), person !== '']).toEqual([person, true])
  // Somebody else has the same code there.
  session.server.hostUrl = 'https://other.example'
  // The folder is named after the server, so the copy from the first one isn't found.
  expect(await downloadUserImage('DEMO')).toBe('')
  sent.mockRestore()
})

test('every row of a list has its picture, which is fetched once for all, and for the next lists', async () => {
  session.server.hostUrl = location.origin
  const sent = vi.spyOn(window, 'fetch')
  // 150 requests in all: those of one list share the running download, and later lists find a copy
  // less than an hour old.
  for (let list = 0; list < 5; list++) {
    const pictures = await Promise.all(Array.from({ length: 30 }, () => menuIcon('order.png')))
    expect([pictures[0] !== '', new Set(pictures).size]).toEqual([true, 1])
  }
  expect(sent.mock.calls.filter(([address]) => String(address).includes('order.png'))).toHaveLength(1)
  sent.mockRestore()
})
