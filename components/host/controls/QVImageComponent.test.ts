import { html, render } from 'lit'
import { afterEach, expect, test, vi } from 'vitest'
import type { QVImageComponent } from './QVImageComponent.ts'
import './QVImageComponent.ts'

const page = document.body.appendChild(document.createElement('main'))
const settled = (): Promise<unknown> => new Promise((resolve) => setTimeout(resolve))
/**
 * One text for each div, in the order of the page: its classes, a colon, and what it holds. An
 * empty end means that no picture has arrived.
 */
const drawn = (): string[] => [...page.querySelectorAll('div')].map(({ className, textContent }) => `${className}:${textContent}`)

interface Asked {
  REF_ID: string
  DOC_TYPE_ATTACH_FILTER: string
  take(images: Element[]): void
  failed(reason: string): void
}
const asked: Asked[] = []
const requestImageArray = (record: Asked, take: Asked['take'], failed: Asked['failed']): void =>
  void asked.push({ ...record, take, failed })

// An emptied page makes the next case start with a new element, which has no record asked for and
// no `attachType` left over.
afterEach(() => {
  render(null, page)
  vi.unstubAllGlobals()
})

test.each([
  ['', true, false, ['img-mask:', 'img-loading:', 'qv-image:']],
  ['Image', false, false, ['qv-image:']],
  ['Icon', true, false, ['img-mask img-mask-icon:', 'qv-image-icon:']],
  ['Icon', false, true, ['qv-small-image-icon:']],
  ['image', false, false, []],
])('a record’s picture of kind "%s" (thumbnail: %s, small: %s) on its way', async (kind, thumbnail, small, expected) => {
  vi.stubGlobal('zynplugin', { misc: { requestImageArray } })
  render(html`<qv-image refId="C1" attachType=${kind} ?isThumbnail=${thumbnail} ?isSmallIcon=${small}></qv-image>`, page)
  await settled()
  expect(drawn()).toEqual(expected)
})

test('the picture of the last record counts, and a record without one has its initials', async () => {
  vi.stubGlobal('zynplugin', { misc: { requestImageArray } })
  // The list is shared by the whole file, and the cases above have left their requests in it; the
  // indexes below count from here.
  asked.length = 0
  const show = async (record: string): Promise<void> => {
    render(html`<qv-image refId=${record}></qv-image>`, page)
    await settled()
  }
  const picture = (name: string): Element => Object.assign(document.createElement('b'), { textContent: name })
  await show('A1')
  await show('B2')
  expect(asked.map(({ REF_ID }) => REF_ID)).toEqual(['A1', 'B2'])
  // The answers come in reverse. That for A1 arrives when B2 is the record last asked for, so it
  // is dropped.
  asked[1]!.take([picture('of B2')])
  asked[0]!.take([picture('of A1')])
  await settled()
  // Nobody has set `attachType`: the element makes it "Image" when its first pictures arrive.
  expect([drawn(), page.querySelector<QVImageComponent>('qv-image')!.attachType]).toEqual([['qv-image:of B2'], 'Image'])
  await show('cold store')
  expect(asked.map((one) => one.DOC_TYPE_ATTACH_FILTER)).toEqual(['', '', ''])
  asked[2]!.failed('No network')
  await settled()
  // A failed request counts as a record without pictures, so "cold store" is shown as CS.
  expect(drawn()).toEqual(['qv-image:CS'])
})
