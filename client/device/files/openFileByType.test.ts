import { expect, test, vi } from 'vitest'
import { phone } from '../../../standin/phone/phone.ts'
import { openFileByType } from './openFileByType.ts'

const page = window as unknown as Record<string, unknown>
const usage = { openedAt: '1798279200000' }
const spreadsheet = 'application/vnd.oasis.opendocument.spreadsheet'

test.each([
  { kind: 'pdf', by: 'PdfViewer.showPdf', list: ['//a.x', 'application/pdf', 'Prices', usage, ['key'], '1,3', '3'] },
  { kind: 'Video', by: 'VideoPlayer.playfile', list: ['//a.x', 'Prices', usage, ['key']] },
  { kind: 'HTML', by: 'VideoPlayer.playfile', list: ['//a.x', 'Prices', usage, ['key']] },
  { kind: 'AR_OBJECT', by: 'ARObject.open', list: ['//a.x'] },
  { kind: 'MS_EXCEL', by: 'FileOpener.open', list: ['//a.x', spreadsheet] },
])('a document of the kind $kind is opened by $by', async ({ kind, by, list }) => {
  phone.answers[by] = 'opened'
  page.npdata = { data: ['key'] }
  await openFileByType('file:///a.x', kind, 'Prices', usage, '{"selectedPages":"1,3","importantPages":"3"}')
  const { service, action, args } = phone.calls.at(-1)!
  expect([`${service}.${action}`, args]).toEqual([by, list])
  // What gives access serves once.
  expect([page.npdata, page._copp]).toEqual([undefined, 'file:///a.x'])
})

test('who can not open a document is told why', async () => {
  phone.answers['FileOpener.open'] = () => {
    throw 'No app'
  }
  await expect(openFileByType('/a.odt', 'OO_WORD', '')).rejects.toThrow('Fail to open')
  await expect(openFileByType('/a.docx', 'docx', '')).rejects.toThrow('Invalid file type [DOCX]')
  // Credentials are taken before the selection is parsed, so even this broken JSON leaves none
  // behind for the next file.
  page.npdata = { data: ['key'] }
  await expect(openFileByType('/a.pdf', 'PDF', '', null, '{"selectedPages":')).rejects.toThrow(/^Exception : /)
  expect(page.npdata).toBeUndefined()
  vi.stubGlobal('phoneBridge', undefined)
  await expect(openFileByType('/a.pdf', 'PDF', '')).rejects.toThrow('Exception : Plugin not found.')
  vi.unstubAllGlobals()
})
