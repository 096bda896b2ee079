/*
 * Checks what becomes of presentations between the server's data and the screen: what a
 * `BrandChoice` starts with and gives back, what the list says of a record, what a save keeps, and
 * how the page carries a new presentation through failed saves. Small helpers build the offered
 * brands and saved details, and shorten a result to lines that are easy to compare. The last two
 * tests tell a simulated server how to fail, so its state is put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { type Brand, type Content, type FlowBrand, readPresentation, userPresentations } from '../../../wire/fieldForce/presentations.ts'
import { BrandChoice, type ChosenBrand } from './BrandChoice.ts'
import { PresentationPageComponent } from './PresentationPageComponent.ts'
import { PresManagerService } from './PresManagerService.ts'
import { updatedPresData } from './updatedPresData.ts'

afterEach(async () => {
  vi.unstubAllGlobals()
  await startAfresh()
})

/**
 * The blanks around the type are there on purpose: the flow is expected to say 'pdf'. Without
 * pages `pageInfo` stays an empty text instead of JSON.
 */
const content = (docId: string, pages = ''): Content => ({
  docId,
  docName: `${docId}.pdf`,
  docTypeAttach: 'Leaflet',
  docType: ' pdf ',
  pageInfo: pages && JSON.stringify({ selectedPages: pages }),
})
/**
 * The code ends in a blank, while saved details and expected results have it without, so a brand
 * is only found again if blanks are trimmed.
 */
const brand = (code: string, documents: Content[], must_pitch = 'N'): Brand => ({
  brand_code: `${code} `,
  description: code,
  sh_descr: code,
  tag_line: '',
  must_pitch,
  brandContents: documents,
})
/**
 * B is the one that must be pitched. D has no documents, and stays out of the flow even after
 * `selectAll`.
 */
const offered = (): Brand[] => [
  brand('A', [content('a1'), content('a2', '1-2'), content('a3')]),
  brand('B', [content('b1'), content('b2')], 'Y'),
  brand('C', [content('c1')]),
  brand('D', []),
]
const saved = (...brands: [string, ...[string, string][]][]): string =>
  JSON.stringify({
    PRES_FLOW: {
      BRANDS: brands.map(([BRAND_CODE, ...docs]) => ({ BRAND_CODE, DOCS: docs.map(([DOC_ID, PAGE_INFO]) => ({ DOC_ID, PAGE_INFO })) })),
    },
  })
/** "A: a2(3) a1" */
const written = (flow: readonly FlowBrand[]): string[] =>
  flow.map(
    ({ BRAND_CODE, DOCS }) =>
      `${BRAND_CODE}: ${DOCS.map((one) => one.DOC_ID + (one.PAGE_INFO === ' ' ? '' : `(${one.PAGE_INFO})`)).join(' ')}`,
  )
const find = (choice: BrandChoice, code: string): ChosenBrand => choice.allBrandList.find(({ description }) => description === code)!

// In the second case X isn't offered and `gone` isn't among the documents of A, so both drop out.
// A keeps a2 before a1, and the saved page 3 wins over the offered 1-2. B wasn't saved, but joins
// at the end because it must be pitched. In the third case a2 has no saved pages at all, so the
// offered 1-2 stand.
test.each([
  { what: 'a new one has what every presentation has', detail: '', expected: ['B: b1 b2'] },
  {
    what: 'a saved one comes back in its order, without what isn’t offered any more',
    detail: saved(['C'], ['X', ['x1', '']], ['A', ['a2', '3'], ['gone', ''], ['a1', ' ']]),
    expected: ['C: ', 'A: a2(3) a1', 'B: b1 b2'],
  },
  {
    what: 'gaps that an older client has left cost nothing else',
    detail: '{"PRES_FLOW":{"BRANDS":[null,{},{"BRAND_CODE":"A","DOCS":[null,{"DOC_ID":"a2"}]},{"BRAND_CODE":"C","DOCS":null}]}}',
    expected: ['A: a2(1-2)', 'C: ', 'B: b1 b2'],
  },
  { what: 'an important brand is shown whole', detail: saved(['B', ['b2', '']]), expected: ['B: b2 b1'] },
])('$what', ({ detail, expected }) => {
  expect(written(new BrandChoice(offered(), detail).getSelectedJson())).toEqual(expected)
})

test('brands and documents are chosen; what every presentation has can’t be left out', () => {
  const choice = new BrandChoice(offered(), '')
  const [a, b] = [find(choice, 'A'), find(choice, 'B')]
  // Both calls return false: neither B nor a document of it can be taken out.
  expect([choice.selectBrand(b), choice.selectBrandContent(b, b.brandContents[0]!)]).toEqual([false, false])
  // A isn't chosen yet, so a tap on its a2 leaves the flow as it was.
  choice.selectBrandContent(a, a.brandContents[1]!)
  expect(written(choice.getSelectedJson())).toEqual(['B: b1 b2'])
  choice.selectBrand(a)
  choice.selectBrandContent(a, a.brandContents[0]!)
  // `order` gets the chosen documents in their new order. a1 isn't among them, and comes back
  // behind the others with `selectAll`.
  choice.order(a, [a.brandContents[2]!, a.brandContents[1]!])
  const flow = choice.getSelectedJson()
  expect(written(flow)).toEqual(['A: a3 a2(1-2)', 'B: b1 b2'])
  // Brands are numbered by themselves, but documents are counted on across brands: A has 1 and 2,
  // so B goes on with 3 and 4.
  expect(flow.map(({ ORDER, DOCS }) => [ORDER, ...DOCS.map((one) => one.ORDER)])).toEqual([
    ['1', '1', '2'],
    ['2', '3', '4'],
  ])
  expect(flow[0]!.DOCS[0]).toMatchObject({ FILE_TYPE_ATTACH: 'pdf', FILE_PATH: '/orel/cache/downloads/files/a3.pdf' })

  choice.selectAll()
  choice.onFilterChange('sel3')
  expect(written(choice.getSelectedJson())).toEqual(['A: a3 a2(1-2) a1', 'B: b1 b2', 'C: c1'])
  choice.onFilterChange('sel2')
  // Turned round in place, so that the order from A to D has to come from `sel1` itself.
  choice.brands.reverse()
  choice.onFilterChange('sel1')
  expect(choice.brands.map(({ description }) => description)).toEqual(['A', 'B', 'C', 'D'])
})

/**
 * Has just the three fields that `updatedPresData` reads, hence the cast.
 */
const record = { addDate: '2027-01-05T08:00:00Z', presPurpose: '2', presDetail: '' } as Parameters<typeof updatedPresData>[0]
// The title is set first, then the date, then the counts, so an empty detail costs only the
// counts. Gaps count as brands: null, one with two documents and {} make 3 brands and 2 files.
// Purpose 9 has no title.
test.each([
  [{}, { displayDate: '05/01/27', pres_title: 'Customer Specific' }],
  [{ presDetail: saved() }, { brandCount: 0, fileCount: 0 }],
  [
    { presDetail: '{"PRES_FLOW":{"BRANDS":[null,{"DOCS":[{},{}]},{}]}}', presPurpose: '9' },
    { brandCount: 3, fileCount: 2, pres_title: undefined },
  ],
  [{ addDate: 'soon', presDetail: saved() }, { pres_title: 'Customer Specific' }],
])('the list says of a presentation with %j: %j', (values, expected) => {
  expect(updatedPresData({ ...record, ...values })).toMatchObject(expected)
})

test('a saved presentation keeps what the answer leaves out, and its brands, too, where they come as an object', async () => {
  await enter('DEMO')
  const sent = readPresentation({ presDescr: 'Tasting', presNote: 'Bring cups', presDetail: saved(['A']) })
  // The answer has a new id and an empty detail. The id has to be taken over, while the empty
  // detail must not wipe out the one that was sent.
  await letFail({ what: 'text', message: '{"presId":"PR-1","presDetail":""}', action: 'SAVE_PRESENTATION' })
  const answer = await PresManagerService.savePresentation(sent, new AbortController().signal)
  expect(answer).toEqual({ kind: 'reply', reply: { ...sent, presId: 'PR-1' } })
  // Here the detail comes parsed; reading has to turn it back into the same text.
  const presentations = [{ ...sent, presDetail: JSON.parse(sent.presDetail) }]
  expect(userPresentations.read(JSON.stringify({ presentations }))).toEqual([sent])
})

test('what the server hasn’t taken stays marked, and is saved once even where its answer was lost', async () => {
  await enter('DEMO')
  // Has to be set before the page is made, because its constructor starts loading at once.
  await letFail({ what: 'status 500', action: 'GET_PRESENTATIONS' })
  const page = Object.assign(new PresentationPageComponent(), { pluginMetadata: { compData: {}, cacheComp: false } })
  const left = vi.fn()
  page.addEventListener('selected', left)
  document.body.replaceChildren(page)
  // Waits for the button, since the page draws later than the click before it. Popups stand
  // outside the page and are looked for in `document`.
  const press = async (name: string, within: ParentNode = page): Promise<void> => {
    const find = (): HTMLElement | undefined => [...within.querySelectorAll('button')].find((one) => one.textContent!.trim() === name)
    await expect.poll(find).toBeTruthy()
    find()!.click()
  }
  const rows = (): string[] => [...page.querySelectorAll('.row')].map((row) => row.textContent!.replace(/\s+/g, ' ').trim())
  await expect.poll(() => page.textContent).toContain('Try again')
  // Behind a login it comes by itself.
  document.body.replaceChildren()
  document.body.append(page)
  await press('Add')
  await expect.poll(() => page.querySelector('#presDescr')).toBeTruthy()
  const box = page.querySelector<HTMLInputElement>('#presDescr')!
  box.value = 'Tasting'
  box.dispatchEvent(new Event('input'))
  // 31 February is marked as invalid and keeps the form open; an empty date is allowed, and Next
  // goes on to the brands.
  for (const date of ['31/02/27', '']) {
    const from = page.querySelector<HTMLInputElement>('qv-date-picker input')!
    from.value = date
    from.dispatchEvent(new Event('change'))
    await expect.poll(() => from.ariaInvalid).toBe(String(date !== ''))
    await press('Next')
    await page.updateComplete
    expect(page.querySelector('presentation-form') !== null).toBe(date !== '')
  }
  await press('Done')
  await expect.poll(rows).toEqual([expect.stringMatching(/^Tasting ?Default ?1 brand, 4 documents ?Changed\./)])

  // After a lost answer the server may have the presentation already, so the row must not claim
  // that it isn't saved.
  const words = { 'status 500': 'Not saved yet', 'lost answer': 'may have been saved' } as const
  for (const what of ['status 500', 'lost answer'] as const) {
    await letFail({ what, action: 'SAVE_PRESENTATION' })
    await press('Finish')
    await press('OK', document)
    await expect.poll(rows).toEqual([expect.stringContaining(words[what])])
  }
  await press('Abort')
  await press('Keep editing', document)
  expect(left).not.toHaveBeenCalled()
  // A press while the first one is still saving is turned away by `isSaving`.
  for (const _ of ['once', 'twice']) await press('Finish')
  await expect.poll(rows).toEqual([expect.stringMatching(/4 documents ?\d\d\/\d\d\/\d\d$/)])
  // Asks the server itself: the attempt whose answer was lost and the later one must have left a
  // single presentation.
  const { presentations } = (await (await fetch('/vetra/PresentationServlet?ACTION=GET_PRESENTATIONS')).json()) as {
    presentations: unknown[]
  }
  expect(presentations).toHaveLength(1)
  await press('Abort')
  await expect.poll(() => left.mock.calls.length).toBe(1)
  page.destroy()
})
