import '../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { documentForms } from '../documentForms.ts'
import { zynplugin } from '../window.ts'
import { pluginClasses } from './pluginClasses.ts'

const { plugins, enums, metadata, misc, clientwidgets, JSException } = zynplugin
const { MetadataValue, PluginMetadata } = metadata

beforeEach(async () => {
  openStartPage()
  vi.stubGlobal('zynplugin', zynplugin)
  await startAfresh()
  await enter('DEMO')
})

/** As scripts of pages describe what they want. */
function describe(values: Record<string, unknown>) {
  const map = new PluginMetadata()
  // A name that is no key gives undefined here, which put refuses, so a slip in a test fails at
  // once.
  for (const [key, value] of Object.entries(values)) map.put(enums.MetadataKey[key]!, new MetadataValue(value))
  return map
}
const order = { OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', LAYOUT: enums.Layout.THUMBNAIL }

test('a page script gets the documents of a record at once, in an element that fills itself', async () => {
  const plugin = new plugins.AttachmentsPlugin()
  // Nothing is loaded yet: this is kept until getViewUI asks for the plugin, and told to it before
  // the form is made.
  plugin.init(describe(order))
  const widget = new clientwidgets.Widget(plugin.getViewUI()!)
  widget.setStyleName('mine')
  widget.setPixelSize(300, 80)
  const element = widget.getElement()
  document.body.append(element)
  await expect.element(page.getByTitle('IMG_2031.jpg')).toBeVisible()
  expect([element.offsetWidth, element.offsetHeight, getComputedStyle(element).overflowY]).toEqual([300, 80, 'auto'])
  // The plugin that was loaded for the form answers this too.
  const infos = await new Promise<{ FILE_NAME: string }[]>((resolve) => plugin.requestImagesInfoArray(resolve))
  expect(infos.map(({ FILE_NAME }) => FILE_NAME)).toEqual(['IMG_2031.jpg', 'IMG_2032.jpg'])
})

test('a page script opens the comments on a record, and a form to share it', async () => {
  const comments = new plugins.CommentsPlugin()
  comments.init(describe({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10001', USER_ID: 'DEMO', USER_NAME: 'Renée' }))
  const popup = new clientwidgets.PopupPanel(true, true)
  popup.add(comments.getAddUI()!)
  popup.center()
  // The angle brackets check that a comment is shown as text and not read as markup.
  await page.getByPlaceholder('Write a comment...').fill('From a <page>')
  await page.getByRole('button', { name: 'Post' }).click()
  await expect.element(page.getByText('From a <page>')).toBeVisible()
  popup.hide()

  const sharing = new plugins.SharePlugin()
  sharing.init(describe({ POST_DESCR: 'Look at this', CONTENTS: [{ ID: 'CARTON', NAME: 'IMG_2031.jpg' }] }))
  new clientwidgets.PopupPanel(sharing.getAddUI()!).center()
  await page.getByRole('combobox').fill('cold')
  await page.getByRole('option', { name: 'Cold store' }).click()
  await page.getByRole('button', { name: 'Share' }).click()
  await expect.poll(() => document.querySelector('.sharePopupPnl')).toBeNull()
})

test('a form that no page places shows itself, and moves to where a late page wants it', async () => {
  const usage = new plugins.UsagePlugin()
  usage.init(describe({ DOC_IDS: 'CARTON' }))
  // Left unplaced, so the form's timer opens it in a layer of its own.
  const form = usage.getAddUI()!
  await expect.element(page.getByLabelText('Search users')).toBeVisible()
  new clientwidgets.PopupPanel(form).center()
  // The element can have but one parent, so it has left the first layer, which must not stay
  // behind empty.
  expect(document.querySelectorAll('.layer').length).toBe(1)
  await page.getByRole('button', { name: 'Cancel' }).click()
  expect(document.querySelector('.layer')).toBeNull()
})

test('a form whose code can’t be had leaves the page free, and its user knows why', async () => {
  // The plugin's class is imported, but make then waits for this load and fails with it.
  const { ContentPlugin } = pluginClasses(() => Promise.reject(new Error('No network.')))
  new clientwidgets.PopupPanel(new ContentPlugin().getAddUI()!).show()
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Try again where there is a network')
  await page.getByRole('alertdialog').getByRole('button').click()
  // This form fills the window, so its empty place must have been taken away; a layer left here
  // would bar the page.
  expect(document.querySelector('.layer')).toBeNull()
})

test('two records that are asked for at once keep their pictures apart', async () => {
  const ask = (REF_ID: string) =>
    new Promise<HTMLImageElement[]>((resolve, reject) => misc.requestImageArray({ ...order, REF_ID }, resolve, reject))
  // Both run at once. SO-10000 has two pictures and SO-09999 none, so lengths other than 2 and 0
  // would show that answers got mixed.
  const [some, none] = await Promise.all([ask('SO-10000'), ask('SO-09999')])
  expect([some.length, none.length]).toEqual([2, 0])
})

const key = enums.MetadataKey.OBJ_NAME!
// IHM is refused because no key has that name. Of a value, put checks the text: order and
// undefined lack the class name that a MetadataValue says.
test.each([
  ['key is not window[defaultNamespace].enums.MetadataKey.', () => new PluginMetadata().put('IHM', new MetadataValue(1))],
  ['value is not window[defaultNamespace].metadata.MetadataValue.', () => new PluginMetadata().put(key, 'order' as never)],
  ['value is not window[defaultNamespace].metadata.MetadataValue.', () => new PluginMetadata().put(key, undefined as never)],
  ['given metadata is not window[defaultNamespace].metadata.PluginMetadata.', () => new plugins.ContentPlugin().init({} as never)],
  ['Invalid arguments for PopupPanel.', () => new clientwidgets.PopupPanel(...([] as unknown as [boolean, boolean]))],
])('what a page script does wrong is thrown as one object: %s', (message, work) => {
  let thrown: unknown
  try {
    work()
  } catch (error) {
    thrown = error
  }
  // One object is reused for each failure, so identity can be checked; its message holds only
  // until the next failure.
  expect(thrown).toBe(JSException)
  expect(JSException.message).toBe(message)
})

test('a copy of metadata changes alone; a key that was never put has an empty value', () => {
  const map = describe(order)
  const copy = map.copy()
  copy.put(enums.MetadataKey.REF_ID!, new MetadataValue('SO-1'))
  // As text, OBJ_NAME passes the check in put but becomes an entry beside the constant. getObject
  // keeps only entries whose key is the constant itself, so sales_order stays.
  copy.put('OBJ_NAME' as never, new MetadataValue('nobody sees it'))
  expect([map.getObject().REF_ID, copy.getObject().REF_ID, copy.getObject().OBJ_NAME]).toEqual(['SO-10000', 'SO-1', 'sales_order'])
  expect(map.get(enums.MetadataKey.USER_ID!).value).toBeUndefined()
  expect(Object.keys(enums.MetadataKey)).toContain('IS_HOSTED_MODE')
})

test('who has looked at a document: the newest first, each with his viewings, found by name', async () => {
  documentForms.displayUsageDetailsLog('CARTON')
  const users = page.getByRole('button', { name: /secs/ })
  await expect.element(users.first()).toBeVisible()
  // Taken before the search, as the number that it has to fall below.
  const count = users.elements().length
  const [name = ''] = users.first().element().textContent!.trim().split('  ')
  const first = document.querySelector('.singleFeedData')!
  // Capitals show that the search doesn't mind case.
  await page.getByLabelText('Search users').fill(first.getAttribute('USER_NAME')!.toUpperCase())
  await expect.poll(() => users.elements().length).toBeLessThan(count)
  await users.first().click()
  await expect.poll(() => document.querySelectorAll('.docDetailPnl').length).toBe(2)
  await page.getByText('Activities').first().click()
  await expect.element(page.getByText(/^pause : /).first()).toBeVisible()
  await page.getByRole('button', { name: 'Back' }).click()
  await page.getByRole('button', { name: 'Cancel' }).click()
  expect(document.querySelector('.viewDocPopupPnl')).toBeNull()
  expect(name).not.toBe('')
})

test('a page in a frame shows the documents of a record with the looks of the client', async () => {
  const frame = Object.assign(document.createElement('iframe'), { srcdoc: '<p id="here">old</p>' })
  document.body.append(frame)
  await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }))
  const inside = frame.contentWindow as Window & { showAttachmentsPlugin?(...given: string[]): void; _getHostURL?(): string }
  // Made by the frame's own document, so that the script runs in the frame's window; its address
  // is resolved from this test, not from the frame.
  const script = Object.assign(inside.document.createElement('script'), {
    src: new URL('../../../start/public/js/zynPluginWrapper.js', import.meta.url).href,
  })
  inside.document.head.append(script)
  await new Promise((resolve) => script.addEventListener('load', resolve, { once: true }))
  inside.showAttachmentsPlugin!('here', 'sales_order', 'S-ORD', 'SO-10000')
  await expect.poll(() => inside.document.querySelectorAll('#here .document').length).toBe(3)
  expect(inside.document.querySelector('#here')!.textContent).not.toContain('old')
  expect(inside._getHostURL!()).toBe('')
  // An element that isn't there must not make the call throw.
  inside.showAttachmentsPlugin!('nowhere', 'sales_order', 'S-ORD', 'SO-10000')
})
