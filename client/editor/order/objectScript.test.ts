/*
 * Feeds script texts to loadObjectScript and checks what their rules answer, which functions are
 * left on the page, and when the kept copy takes the place of a reply. letFail has to be given the
 * text before the load that is to receive it. The tests share one call, whose value is the string
 * '5', and start afresh each time.
 */
import { beforeEach, expect, test } from 'vitest'
import { onPage } from '../../../kit/window.ts'
import { enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { toEditorEntry } from '../../objects/record/EditorEntry.ts'
import { loadObjectScript } from './objectScript.ts'

const call = { formNo: 1, detail: '<Detail1/>', field: 'qty', domID: '1', formName: 'Order', value: '5' }
const entry = (name: string) => toEditorEntry({ object: { name, type: 'T', title: name, id: '1' }, mode: 'A' })
const script = (message: string): Fault => ({ what: 'text', path: 'webwxp/js/', message })

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

test('each object keeps its rules, also when another one calls them the same', async () => {
  const load = async (name: string, source: string) => {
    await letFail(script(source))
    return loadObjectScript(entry(name))
  }
  // The third argument is the object's name, so for the order this reads 'order' + 3 * '5', which
  // is 'order15'.
  const rule = 'function itemchangeData(form, event, object, xml, field, domID, name, value) { return object + price() * value }'
  // The script ends in a line comment: whatever runScript appends has to begin on a new line, or
  // it would be swallowed.
  const order = await load('order', `function price() { return 3 }\n${rule} // the end`)
  const visit = await load('visit', 'function price() { return 9 }\nwindow.itemchangeData = () => String(price())')
  // A script without rules still yields an object, and its rules answer with an empty string.
  const customer = await load('customer', 'var unused')
  expect([order, visit, customer].map((one) => one?.itemchangeData(call))).toEqual(['order15', '9', ''])
})

test('the page has the other functions of the object that was opened last; rules go on calling those of their own script', async () => {
  const load = async (name: string, source: string) => {
    await letFail(script(source))
    return loadObjectScript(entry(name))
  }
  const answer = (name: string): unknown => onPage(name)?.()
  // From the comment, the search for names also picks up "for"; evaluating that throws, so it
  // counts as no function.
  const order = await load(
    'order',
    `// The function for (all) prices
    function price() { return 'order' }
    window.discount = () => 'order'
    function close() { return 'order' }
    function itemchangeData() { return price() + discount() + close() }`,
  )
  expect([answer('price'), answer('discount'), onPage('itemchangeData')]).toEqual(['order', 'order', undefined])
  const visit = 'var price = () => "visit"; function discount() { return "visit" }'
  await load('visit', visit)
  expect([answer('price'), answer('discount')]).toEqual(['visit', 'visit'])
  // price() and close() are found in the script's own scope, but discount() is looked up on
  // window, where the visit's stands by now. The order's has to be put back before each call.
  expect(order?.itemchangeData(call)).toBe('orderorderorder')
  expect(String(window.close)).toContain('native code')
})

test('without a server the rules come from the device, and no page is taken for a script', async () => {
  await letFail([script('function itemchangeData() { return "kept" }')])
  await loadObjectScript(entry('order'))
  for (const what of ['lost answer', 'error page', 'session over'] as const) {
    await letFail({ what, path: 'webwxp/js/' })
    expect((await loadObjectScript(entry('order')))?.itemchangeData(call)).toBe('kept')
  }
  // The first two don't parse as code. 'null' does, and is turned down only because it is a single
  // word.
  for (const notice of ['Stocktaking until 14:00', '{"EXCEPTION":"Locked"}', 'null']) {
    await letFail(script(notice))
    expect((await loadObjectScript(entry('order')))?.itemchangeData(call)).toBe('kept')
  }
  // This one parses, so it replaces the copy: the answer is empty instead of 'kept', and the error
  // doesn't reach the caller.
  await letFail(script('function itemchangeData() { throw new Error("broken") }'))
  expect((await loadObjectScript(entry('order')))?.itemchangeData(call)).toBe('')
})
