/*
 * Opens a PDF file and draws a page of it where two newer functions of the engine have been
 * deleted.
 */
import { afterEach, expect, test } from 'vitest'
import { enter, startAfresh } from '../standin/server/instructions.ts'
import { documentPath } from '../wire/documents/documentPath.ts'

afterEach(() => startAfresh())

test('a PDF file opens in web views of early 2023, for which the client is built', async () => {
  const forget = 'data:text/javascript,delete Promise.withResolvers; delete ArrayBuffer.prototype.transferToFixedLength'
  // Has to run before pdfPages.ts is imported: olderWebViews.ts lends only what is lacking at that
  // moment.
  await import(/* @vite-ignore */ forget)
  globalThis.Worker = class extends Worker {
    constructor(address: string | URL) {
      // A worker has globals of its own. The imports run in this order, so the functions are gone
      // before its real script starts.
      const script = `import '${forget}'; import '${new URL(address, location.href)}'`
      super(URL.createObjectURL(new Blob([script], { type: 'text/javascript' })), { type: 'module' })
    }
  }
  const { openPdf } = await import('./pdfPages.ts')
  await enter('DEMO')
  const file = await openPdf(await (await fetch(documentPath('BULK', 'pdf'))).blob())
  expect(file.count).toBe(200)
  const page = await file.draw(2, 300)
  const { data } = page.getContext('2d')!.getImageData(0, 0, page.width, page.height)
  expect(data.some((light) => light < 100)).toBe(true) // words on white paper
  file.close()
})
