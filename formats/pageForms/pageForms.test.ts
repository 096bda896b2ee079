/*
 * Drives the page functions by name, as a page's markup would, on bodies that each test writes
 * itself. The cases go from a picked date through the change of a contact between link and input
 * to the details that a leave form fetches. What counts is the document afterwards: values, ids,
 * attributes and the events sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import '../../start/formats.ts'
import { onPage } from '../../kit/window.ts'
import { openStartPage } from '../../tools/openStartPage.ts'

beforeEach(openStartPage)

const call = (name: string, ...given: unknown[]): void => void onPage<(...given: unknown[]) => void>(name)!(...given)

// "quarter" is no known format, so it counts as d-M-Y: the pattern becomes dd-MMM-yyyy, and
// 2015-06-10 is written as 10-Jun-2015. A format with an H gets the picker with a time.
test.each([
  ['dd-mm-yy', 'date', '2015-06-10', '10-06-15'],
  ['yyyy-MM-dd HH:mm:ss', 'datetime-local', '2015-06-10T14:35', '2015-06-10 14:35:00'],
  ['quarter', 'date', '2015-06-10', '10-Jun-2015'],
])('an input of a page gets a date in the format %s from the picker', (format, type, picked, written) => {
  document.body.innerHTML = '<p><input id="a"><input id="Detail1.1.day"></p>'
  const [other, input] = document.querySelectorAll('input')
  const changed = vi.fn()
  input!.addEventListener('change', changed)
  call('getDateTimeField', 'Detail1.1.day', format)
  const picker = document.querySelector<HTMLInputElement>('.picker')!
  // The 5 minutes that showCalendar asks for stand here as 300 seconds; a picker for a date alone
  // has no step.
  expect([picker.type, picker.step]).toEqual([type, type === 'date' ? '' : '300'])
  picker.value = picked
  picker.dispatchEvent(new Event('change'))
  expect([other!.value, input!.value, document.activeElement === input || type !== 'date']).toEqual(['', written, true])
  expect(changed).toHaveBeenCalledOnce()
})

/**
 * Twenty characters stand before the name, as many as addAnchorTag cuts off. Without an XML header
 * the text gets a Root around it.
 */
const formData = (phone: string): string =>
  `<Detail1><a id="12345678901234567890mobile_no">${phone}</a><b id="12345678901234567890city">Lyon</b></Detail1>`

test('a mobile number that is there can be called, and one that is missing is entered', () => {
  document.body.innerHTML = '<p id="mobile_no"><input id="m" class="box" fieldid="f"></p><p id="city"><input></p>'
  // The bare "<" of the second number isn't well-formed XML, while the third escapes it. By then a
  // div with a link has replaced the input, and it is replaced again rather than joined by a
  // second one: hence one link.
  for (const phone of ['+45 1', '+45 <2', '+45 &lt;2']) call('addAnchorTag', formData(phone))
  const links = document.querySelectorAll('a')
  expect([links.length, links[0]!.textContent, links[0]!.getAttribute('href')]).toEqual([1, '+45 <2', 'tel:+45 <2'])
  expect(links[0]!.parentElement).toMatchObject({ id: 'm', className: 'box' })
  // Without a number the div turns back into an input, which keeps the id, class and fieldid that
  // were handed on at each replacement.
  call('addAnchorTag', formData(''))
  const input = document.querySelector<HTMLInputElement>('#m')!
  expect([input.required, input.getAttribute('fieldid'), document.querySelector('#city input')]).toEqual([true, 'f', expect.anything()])
})

test("the server's leave form gets its details only from a good reply, and opens one block at a time", async () => {
  document.body.innerHTML = `<input id="emp_code" value="E&1"><div id="expandyDemoDiv" style="display:none"></div><i id="calanderIcn" onclick="0"></i>`
  const blocks = '<div class="container1"><h2>May</h2><p>3</p></div><div class="container1"><h2>June</h2><p>4</p></div>'
  // Two refusals come first: one by its status, one with status 200 whose body reports errors. The
  // body of a Response can be read once, so the last answer serves a single call.
  const ask = vi
    .fn()
    .mockResolvedValueOnce(new Response('Error', { status: 500 }))
    .mockResolvedValueOnce(new Response('<Root><Errors><error id="X"/></Errors></Root>'))
    .mockResolvedValue(new Response(blocks))
  vi.stubGlobal('fetch', ask)
  vi.stubGlobal('hostURL', 'https://a.example')
  await import(/* @vite-ignore */ new URL('../../start/public/js/hrLeave.js', import.meta.url).href)
  const details = onPage<(id: string) => Promise<void>>('innerDivFunction')!
  for (let refused = 0; refused < 2; refused++) await details('1')
  const icon = document.querySelector<HTMLElement>('#calanderIcn')!
  // The attribute onclick="0" makes a function, so finding one here shows that the refusals left
  // the icon as it was. After the good reply it is null.
  expect([document.querySelector('#expandyDemoDiv')!.textContent, icon.onclick]).toEqual(['', expect.any(Function)])
  await details('1')
  expect(icon.onclick).toBeNull()
  expect(ask.mock.calls[2]![0]).toBe('https://a.example/vetra/webwxp/jsp/LeaveCal.jsp?tranid=&toDate=&frmDate=&empName=&empCode=E%261')
  const texts = [...document.querySelectorAll<HTMLElement>('p')]
  const headings = document.querySelectorAll('h2')
  headings[0]!.click()
  headings[1]!.click()
  // The second click has opened June and closed May again.
  expect(texts.map(({ hidden }) => hidden)).toEqual([true, false])
  vi.unstubAllGlobals()
})
