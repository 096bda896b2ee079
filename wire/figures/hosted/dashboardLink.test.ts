/*
 * Writes a link request and reads it back, so that writer and reader are held to one format.
 */
import { expect, test } from 'vitest'
import { readDashboardLink, writeDashboardLink } from './dashboardLink.ts'

test('a link of the server reaches the client whole, with the row as it is', () => {
  // The name holds a comma and a colon, which also divide feedData; it survives because the reader
  // prefers the row itself.
  const row = { CODE: 'C1', SITE: 'S1', NAME: 'Café "A, B: C"', SUM: 5, NONE: null }
  const request = writeDashboardLink({ TargetObject: 'customer', LinkType: 4, LinkArg: 'CODE.x,SITE.y' }, row, 'visit')
  expect(request).toMatchObject({ pkFieldValue: 'C1:S1:', feedData: 'CODE:C1,SITE:S1,NAME:Café "A, B: C",SUM:5,NONE:' })
  const read = readDashboardLink(request)
  expect(read).toMatchObject({ object: 'visit', keys: 'C1:S1:', link: { linkType: '4', displayMode: '' } })
  expect(read.row).toEqual({ CODE: 'C1', SITE: 'S1', NAME: 'Café "A, B: C"', SUM: '5', NONE: '' })
  expect(writeDashboardLink({}, undefined, '')).toMatchObject({ pkFieldValue: '', feedData: '' })
})
