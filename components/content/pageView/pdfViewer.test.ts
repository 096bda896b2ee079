/*
 * Checks that the viewer keeps only nearby pages drawn, and that a resize without a change of
 * width leaves them alone.
 */
import '../../../kit/parts.css'
import { afterEach, expect, test } from 'vitest'
import { enter, startAfresh } from '../../../standin/server/instructions.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import { PdfViewerComponent } from './PdfViewerComponent.ts'

afterEach(() => startAfresh())

test('of a long document only the pages near its reader are kept, and a keyboard draws none of them anew', async () => {
  await enter('DEMO')
  const compData = { pdfSrc: documentPath('BULK', 'pdf') }
  const viewer = Object.assign(new PdfViewerComponent(), { pluginMetadata: { compData, cacheComp: false } })
  document.body.replaceChildren(viewer)
  const drawn = (): number[] =>
    [...viewer.querySelectorAll('.pdfPage')].flatMap((page, place) => (page.querySelector('canvas') ? place : []))
  // The first page has to be drawn by now, or the later check couldn't show that it was given up.
  await expect.poll(() => drawn()[0]).toBe(0)
  viewer.querySelectorAll('.pdfPage')[150]!.scrollIntoView()
  await expect.poll(drawn).toContain(150)
  expect(drawn().every((place) => place > 140)).toBe(true)
  const page = viewer.querySelector('canvas')
  dispatchEvent(new Event('resize'))
  // dispatchEvent runs its listeners at once, so a new layout would already have removed this
  // canvas.
  expect(viewer.querySelector('canvas')).toBe(page)
  viewer.destroy()
})
