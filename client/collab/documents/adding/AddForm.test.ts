import '../../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { arrivals, enter, letFail, startAfresh } from '../../../../standin/server/instructions.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import { ContentPlugin } from '../ContentPlugin.ts'
import { mainEdition } from '../mainEdition/mainEdition.ts'
import type { Metadata } from '../metadataKeys.ts'
import { openForm } from '../openForm.ts'
import { findDocuments } from '../recordDocuments.ts'
import type { DoneEvent } from '../ZynPlugin.ts'
import { makeChosenFile } from './ChosenFile.ts'
import { inTurn } from './inTurn.ts'
import { uploadDocuments } from './uploadDocuments.ts'

const done = vi.fn<(event: DoneEvent) => void>()
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: typeof name === 'string' })
const message = page.getByRole('alertdialog')
const chosen = (): (string | undefined)[] => [...document.querySelectorAll('.fileInfo strong')].map((name) => name.textContent ?? undefined)
const heard = (): string[] => done.mock.calls.map(([{ action, document }]) => `${action} ${document?.name} ${document?.description}`)

const photo = (name: string, size = 10): File => new File(['x'.repeat(size)], name, { type: 'image/jpeg', lastModified: 1 })

function add(metadata: Metadata = {}): ContentPlugin {
  const plugin = new ContentPlugin(mainEdition)
  plugin.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', PLUGIN_MODE: 'AUTO', ...metadata })
  plugin.onDone = done
  openForm(plugin.getAddUI())
  return plugin
}

/** As the browser's own choice of files gives them. */
async function choose(...files: File[]): Promise<void> {
  const input = document.querySelector<HTMLInputElement>('#fileInput')!
  const pressed = vi.spyOn(input, 'click').mockImplementation(() => {
    const given = new DataTransfer()
    for (const file of files) given.items.add(file)
    input.files = given.files
    input.dispatchEvent(new Event('change'))
  })
  await button(/Any type|Gallery|Select File/)
    .first()
    .click()
  pressed.mockRestore()
}

const read = async (words: string): Promise<void> => {
  await expect.element(message).toHaveTextContent(words)
  await message.getByRole('button').first().click()
}

beforeEach(async () => {
  openStartPage()
  done.mockClear()
  await startAfresh()
  await enter('DEMO')
})

test('the second of three files is refused: it stays with what was said of it, and goes alone when its user tries again', async () => {
  add({ DESCRIPTION_REQUIRED: 2 })
  await button(/Photos/).click()
  await choose(photo('a.jpg'), photo('b <i>]]>.jpg'), photo('c.jpg'))
  await button('Done').click()
  await expect.element(page.getByText('Say what this photo shows').first()).toBeVisible()
  expect(document.activeElement?.id).toBe('DESCR_1')
  for (const [index, words] of ['one', 'two / <b> ]]>', 'three'].entries()) await page.getByLabelText('Description').nth(index).fill(words)
  await letFail({ what: 'error', action: 'UPLOAD_D0CMENT', message: 'No room today', after: 1 })
  await button('Done').click()
  await read('1 file(s) failed to upload ! No room today')
  expect(heard()).toEqual(['ADD a.jpg one', 'ADD c.jpg three'])
  expect(chosen()).toEqual(['b <i>]]>.jpg'])
  await expect.element(page.getByLabelText('Description')).toHaveValue('two / <b> ]]>')
  await button('Done').dblClick()
  await expect.poll(() => heard().at(-1)).toBe('ADD b <i>]]>.jpg two / <b> ]]>')
  await expect.poll(() => document.querySelector('.addDocuments')).toBe(null)
  expect((await arrivals()).uploads.map(({ name, times }) => `${name} ${times}`)).toEqual(['a.jpg 1', 'c.jpg 1', 'b <i>]]>.jpg 1'])
})

test('what the server would not take is not chosen, and its user knows why', async () => {
  add()
  await button(/Delivery note/).click()
  const large = new File([new Uint8Array(10.3456 * 1024 * 1024)], 'large.jpg')
  await choose(large, photo('empty.jpg', 0), photo('film.mp4'), photo('a?.jpg'), photo('1.jpg'), photo('2.pdf'), photo('3.jpg'))
  for (const words of [
    /Invalid file\(s\) selected.\s*film.mp4/,
    /maximum limit is 10mb.*large.jpg\(10.34\)mb/s,
    /charcters \[ \*\?\| \].\s*a\?.jpg/,
  ])
    await expect.element(message).toHaveTextContent(words)
  await read('Maximum allowed : 3, selected files : 3, Attached files : 1')
  expect(chosen()).toEqual(['1.jpg', '2.pdf'])
  await button('Back').click()
  await message.getByRole('button', { name: 'Keep' }).click()
  expect(chosen()).toEqual(['1.jpg', '2.pdf'])
  await button('Back').click()
  await message.getByRole('button', { name: 'Discard' }).click()
  await expect.element(button(/Delivery note 1 attached/)).toBeVisible()
  await userEvent.keyboard('{Escape}')
  expect(document.querySelector('.addDocuments')).toBe(null)
})

test('what has arrived is counted once, with its own type, whatever became of the others', async () => {
  add()
  await button(/Delivery note/).click()
  await choose(photo('1.jpg'), photo('2.jpg'))
  await letFail({ what: 'error', action: 'UPLOAD_D0CMENT', message: 'No room today', after: 1 })
  await button('Done').click()
  await read('No room today')
  await button('Back').click()
  await message.getByRole('button', { name: 'Discard' }).click()
  await expect.element(button(/Delivery note 2 attached/)).toHaveAttribute('aria-disabled', 'false')
  await button('Refresh').click()
  await expect.element(button(/Delivery note 2 attached/)).toHaveAttribute('aria-disabled', 'false')
  // As long as the server is asked, no key leads away.
  await expect.poll(() => userEvent.keyboard('{Escape}').then(() => document.querySelector('.addDocuments'))).toBe(null)
})

test('without an answer the types are those of another order, and the known documents of this one are counted, waiting ones too', async () => {
  add({ REF_ID: 'SO-09999' })
  await expect.element(button(/Photos 0 attached/)).toBeVisible()
  await userEvent.keyboard('{Escape}')
  const known = new ContentPlugin(mainEdition)
  known.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000' })
  await findDocuments(known)
  const waiting = { obj_name: 'sales_order', ref_id: 'SO-10000', doc_type: 'Photos', file_type: 'jpg' }
  await ContentCache.addFileRecord({ ...waiting, file_name: 'gate.jpg', content: photo('gate.jpg') })
  await letFail({ what: 'status 500', action: 'GET_ATT_CONFIG_DATA' })
  add()
  await expect.element(button(/Photos 3 attached/)).toBeVisible()
  await expect.element(button(/Delivery note 1 attached/)).toBeVisible()
  await userEvent.keyboard('{Escape}')
})

test('documents of the library are found by any word, and belong to the record without being sent', async () => {
  add({ PLUGIN_MODE: '', REF_ID: 'SO-09999' })
  await button('Library').click()
  const rows = page.getByRole('checkbox')
  await rows.first().click()
  for (const [typed, count] of [
    ['null', 0],
    ['~ ALWAYS', 1],
  ] as const) {
    await page.getByRole('textbox').fill(typed)
    await expect.poll(() => rows.elements().length).toBe(count)
  }
  await rows.click()
  await button('Done').click()
  await button('Done').click()
  await expect.poll(heard).toHaveLength(2)
  expect(heard()[1]).toBe('ADD How to stack a pallet.jpg Heavy cartons <below> & light ones on top ~ always')
  expect((await arrivals()).uploads).toEqual([])
})

test('in a page of the server the answer is lost in the middle: the document is found in the list of its record, or may have arrived', async () => {
  add({ IS_HOSTED_MODE: true })
  await button(/Photos/).click()
  await choose(photo('a.jpg'), photo('a.jpg', 12))
  await letFail({ what: 'lost answer', action: 'UPLOAD_D0CMENT', times: 2 })
  await button('Done').click()
  await expect.poll(heard).toEqual(['ADD a.jpg ', 'ADD a.jpg '])
  expect(new Set(done.mock.calls.map(([{ document }]) => document?.id)).size).toBe(2)
  await expect.poll(() => document.querySelector('.addDocuments')).toBe(null)

  add({ IS_HOSTED_MODE: true })
  await button(/Photos/).click()
  await choose(photo('a.jpg', 14))
  await letFail({ what: 'text', action: 'UPLOAD_D0CMENT', message: 'Stocktaking until 14:00' })
  await button('Done').click()
  await read('Stocktaking until 14:00 No answer came: it may have arrived')
  expect(chosen()).toEqual(['a.jpg'])
  await button('Done').click()
  await expect.poll(() => document.querySelector('.addDocuments')).toBe(null)
})

test('in a page of the server the session is lost in the middle: nothing is lost, nothing comes twice', async () => {
  add({ IS_HOSTED_MODE: true })
  await button(/Photos/).click()
  await choose(photo('a.jpg'), photo('b.jpg'))
  await letFail({ what: 'session over', action: 'UPLOAD_D0CMENT' })
  await button('Done').click()
  await message.getByRole('button').first().click()
  await enter('DEMO')
  await expect.poll(chosen).toEqual(['a.jpg', 'b.jpg'])
  await button('Done').click()
  await expect.poll(heard).toEqual(['ADD a.jpg ', 'ADD b.jpg '])
  expect((await arrivals()).uploads.map(({ name }) => name)).toEqual(['a.jpg', 'b.jpg'])
})

test('nobody has to wait for a silent server: what has not arrived stays chosen, and comes once', async () => {
  add({ IS_HOSTED_MODE: true })
  await button(/Photos/).click()
  await choose(photo('a.jpg'), photo('b.jpg'))
  await letFail({ what: 'no answer', action: 'UPLOAD_D0CMENT', after: 1 })
  const asked = vi.spyOn(globalThis, 'fetch')
  const isAsked = ([address]: Parameters<typeof fetch>): boolean => String(address).includes('UPLOAD_D0CMENT')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await button('Done').click()
  // While the second file moves, the wait begins anew.
  await expect.poll(() => asked.mock.calls.filter(isAsked).length).toBe(2)
  asked.mockRestore()
  await vi.advanceTimersByTimeAsync(15_000)
  vi.useRealTimers()
  await button("Don't wait").click()
  await read('1 file(s) failed to upload !')
  expect(chosen()).toEqual(['b.jpg'])
  await button('Done').click()
  await expect.poll(heard).toEqual(['ADD a.jpg ', 'ADD b.jpg '])
})

test('nobody has to wait for the files of others', async () => {
  let arrive = (): void => {}
  const sending = inTurn(() => new Promise<void>((done) => (arrive = done)))
  add({ IS_HOSTED_MODE: true })
  await button(/Photos/).click()
  await choose(photo('a.jpg'))
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await button('Done').click()
  await vi.advanceTimersByTimeAsync(15_000)
  vi.useRealTimers()
  await button("Don't wait").click()
  await read('1 file(s) failed to upload !')
  arrive()
  await sending
  await button('Done').click()
  await expect.poll(heard).toEqual(['ADD a.jpg '])
})

test('a type that is full can not be chosen, and a record that is full says so at once', async () => {
  add({ MAX_ALLOWED: 2, ATTACHED: 2, PLUGIN_MODE: '' })
  await read('No more attachments allowed. Maximum : 2, Attached : 2')
  expect(document.querySelector('.addDocuments')).toBe(null)
})

test('two plugins send at once: no file takes the place of another', async () => {
  const plugin = new ContentPlugin(mainEdition)
  plugin.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000' })
  plugin.onDone = done
  const send = (name: string) => {
    const content = photo(name, name.length)
    return uploadDocuments(plugin, [makeChosenFile(1, { name, size: content.size, content }, '')], { documentType: 'Photos' })
  }
  await Promise.all(['first.jpg', 'the second.jpg', '3.jpg'].map(send))
  expect(done.mock.calls.length).toBe(3)
  for (const [{ document: added }] of done.mock.calls) {
    const content = await fetch(`/vetra/WebWXPDocumentHandlerServlet?ACTION=GET_DOCUMENT&DOC_ID=${added!.id}`)
    expect((await content.text()).length).toBe(added!.name.length)
  }
})

test('who gives up his photos and passes the phone on has none sent in the name of a colleague', async () => {
  const left = new AbortController()
  const plugin = new ContentPlugin(mainEdition)
  plugin.init({ OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', PLUGIN_MODE: 'AUTO' })
  plugin.onDone = done
  openForm(plugin.getAddUI(), left.signal)
  await button(/Photos/).click()
  await choose(photo('a.jpg'), photo('b.jpg'), photo('c.jpg'))
  await letFail({ what: 'late', action: 'UPLOAD_D0CMENT', ms: 500 })
  await button('Done').click()
  await expect.poll(async () => (await arrivals()).uploads.length).toBe(1)
  left.abort()
  await enter('SINGLE')
  await expect.poll(() => heard()).toEqual(['ADD a.jpg '])
  await new Promise((go) => setTimeout(go, 500))
  expect((await arrivals()).uploads.map(({ name, by }) => `${name} ${by.user}`)).toEqual(['a.jpg DEMO'])
})
