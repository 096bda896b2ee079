import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { device } from '../../../bridges/phone/device.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../session.ts'
import { prepareUrl } from './address.ts'
import { getCurrentLatLongPosition } from './position.ts'

beforeEach(() => {
  openStartPage()
  session.server.hostUrl = 'https://suite.example'
  device.uuid = 'a b'
})

test.each([
  ['/vetra/BrandsServlet', 'https://suite.example/vetra/BrandsServlet?DEVICEUUID=a%20b'],
  [' http://other/vetra/A?ACTION=1', 'http://other/vetra/A?ACTION=1&DEVICEUUID=a%20b'],
  ['/vetra/webwxp/forms.xml', '/vetra/webwxp/forms.xml'],
])('%s leaves as %s', (given, sent) => {
  expect(prepareUrl(given)).toBe(sent)
})

const report = (latitude: string, address: string): string =>
  `<Position><LATITUDE>${latitude}</LATITUDE><LONGITUDE>-0.5</LONGITUDE><CURRENT_ADDRESS>${address}</CURRENT_ADDRESS><ACCURACY>12.0</ACCURACY></Position>`

test('the last position travels with every request, unless the server wants none', async () => {
  await getCurrentLatLongPosition(report('18.5204303', `Quai &amp; Rue ${'x'.repeat(300)}`))
  await getCurrentLatLongPosition('GPS is off')
  session.position.geoPosStatus = true
  session.position.GEO_POS_OPTION = '1'
  const sent = new URL(prepareUrl('/vetra/A')).searchParams
  expect(sent.get('CURRENT_GEO_POS')).toBe('18.52043, -.5')
  expect(sent.get('CURRENT_GEO_POS_NAME')).toHaveLength(250)
  expect(sent.get('GEOPOS_ACCURACY')).toBe('12.0')
  session.position.GEO_POS_OPTION = '0'
  expect(prepareUrl('/vetra/A')).not.toContain('POS')
})

test('a phone that knows no position says so once, not with every request', async () => {
  const dialog = page.getByRole('alertdialog')
  for (let requests = 0; requests < 3; requests++) await getCurrentLatLongPosition(report('', ''))
  await dialog.getByText('OK').click()
  expect(dialog.elements()).toEqual([])
})
