/*
 * Takes an order, its lines and their batches through opening, editing, cancelling, deleting and
 * finishing while the browser counts as offline. Before each test a new editor is given its forms,
 * buttons, layouts and record by hand, in that order, and the list of lines is shown. Its refresh
 * draws the current place and the sub-forms into one element, so a test can compare the drawn
 * titles with the rows in the record. A batch belongs to a line by the value in its line column,
 * which is why changed, repeated and missing line numbers are tried here.
 */
import { render } from 'lit'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { type ActionInfoBean, readAction } from '../../../wire/details/ActionInfoBean.ts'
import type { FormButton } from '../../../wire/details/FormButton.ts'
import { type ObjFormDetails, plainForm } from '../../../wire/details/formDetails.ts'
import { parseTokenizedString, writeMetadata } from '../../../wire/details/formMetadata.ts'
import { session } from '../../core/session.ts'
import { FormLayouts } from '../../objects/details/FormLayouts.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { createEditor } from '../createEditor.ts'
import type { Editor } from '../Editor.ts'
import { runCommand } from '../order/commands.ts'
import { configureScanInput } from '../order/configureScanInput.ts'
import { pressButton } from '../order/runOrder.ts'
import { offeredButtons } from '../place/offeredButtons.ts'
import { showForm, showFreeFormPage, showRow } from '../place/showForm.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { onCancel, onDelete, onDone, onOpen } from '../steps/rowPresses.ts'
import { stepBack } from '../steps/stepBack.ts'
import { ZynTransEditor } from '../ZynTransEditor.ts'
import { chooseRow } from './choice/chooseRow.ts'
import { giveOwnKey } from './store/giveOwnKey.ts'
import { proposeRows } from './store/proposeRows.ts'
import { protectSubForm, unprotectSubForm } from './store/protectSubForm.ts'
import { drawSubForms, findEmptyPage } from './subForms.ts'

/** An order with two lines, and a sub-form with the batches of each line. */
const record = `<Root><Detail1 domID="1" dbID="SO1"><city>Metz</city></Detail1>
  <Detail2 domID="1" dbID="SO1:1"><line>1</line><item>Oil &lt;img src=x&gt;</item><amount>1203.8</amount></Detail2>
  <Detail2 domID="2" dbID="SO1:2"><line>2</line><item>Figs</item><amount>7</amount></Detail2>
  <Detail3 domID="1" dbID="a"><line>1</line><batch>Ada</batch></Detail3>
  <Detail3 domID="2" dbID="b"><line>2</line><batch>Bea</batch></Detail3>
  <Detail3 domID="3" dbID="c"><line>1</line><batch>Cleo</batch></Detail3></Root>`
/**
 * The position in this list gives a form its number: the order is 1, the lines are 2, the batches
 * 3. The parent key column of the batches names the field whose value ties them to a line.
 */
const forms: (Partial<ObjFormDetails> & { columns: string[]; buttons: FormButton['name'][] })[] = [
  { title: 'Order', scrFlag: 'F', columns: ['city'], buttons: ['Next', 'Cancel'] },
  {
    title: 'Lines',
    scrFlag: 'T',
    dispMetadata: '<html><b>{item}</b></html>',
    columns: ['line', 'item', 'amount'],
    buttons: ['Add', 'Delete', 'Previous', 'Finish'],
  },
  { title: 'Batches', scrFlag: 'T', dispMetadata: '{batch}', parentKeyCol: 'line', columns: ['line', 'batch'], buttons: ['Add', 'Finish'] },
]

let editor: Editor
/**
 * One element serves all tests. lit remembers what it drew there, so a later drawing updates the
 * earlier one instead of being added to it.
 */
const element = document.createElement('main')

beforeEach(() => {
  openStartPage()
  // No server has this record.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  document.body.append(element)
  const object = { name: 'order', type: 'T', title: 'Orders', id: '1' }
  // Looks up the editor when it is called, since the variable is assigned only after this function
  // is made. A place without an element leaves the last drawing as it is.
  const draw = (): void => {
    const { place } = editor
    if ('element' in place) render([place.element, drawSubForms(editor)], element)
  }
  editor = createEditor({ object, mode: 'E', keys: 'SO1:', preset: {}, offline: false }, ZynTransEditor, {
    left: new AbortController().signal,
    refresh: draw,
    back: vi.fn(),
  })
  const { details } = editor
  const no = (index: number): string => String(index + 1)
  details.object.subForms = '3'
  // What a short form above leaves out comes from the plain form; the number is laid over both.
  details.forms = forms.map((form, index) => ({ ...plainForm, ...form, no: no(index) }) as ObjFormDetails)
  details.buttons = forms.flatMap(({ buttons }, index) => buttons.map((name) => ({ formNo: no(index), name, title: name })))
  editor.layouts = new FormLayouts(details)
  for (const [index, { columns }] of forms.entries()) {
    // Only the amount is a decimal. The texts repeat the names of the columns, so fields can be
    // found by labels such as "batch" or "line".
    const layout = {
      ColumnObject: columns.map((name) => ({ name, type: name === 'amount' ? 'decimal' : '', precision: '2' })),
      TextObject: columns.map((name) => ({ name: `${name}_t`, text: name })),
    }
    // Written out and parsed again, so that the layout takes the way of metadata that arrives as
    // text.
    editor.layouts.setFormColumnInfo(no(index), parseTokenizedString(writeMetadata(layout)))
  }
  editor.rows.saveAllFormDataMap(record)
  showForm(editor, 2)
})

/**
 * Navigation lists are left out. A row that is open where it stands has no title, so it is missing
 * here while the record still has it.
 */
const titles = (): string[] => [...element.querySelectorAll('.list:not(nav) .mainfeedStyle')].map(({ textContent }) => textContent!.trim())
const names = (): string =>
  offeredButtons(editor)
    .map(({ name }) => name)
    .join(' ')
const type = (value: string): void => editor.model.type('Detail2.1.item', value)

afterEach(() => void vi.restoreAllMocks())

test('rows go by their titles, in which values are text, and follow what the server works out', () => {
  // The title of a line is markup with the item put into it. Were the item read as markup too, it
  // would become a picture and the text would be just "Oil".
  expect(titles()).toEqual(['Oil <img src=x>', 'Figs'])
  editor.model.take([['Detail2.2.item', { value: 'Dates' }]])
  expect(titles()).toEqual(['Oil <img src=x>', 'Dates'])
})

test('a row that is given up is as it was before, a new one goes, and what is done or deleted stays so', async () => {
  await onOpen(editor, { event: 'open', row: '1' })
  type('Soap')
  await onCancel(editor)
  // Giving up the only change has to clear the mark of the whole record as well, or leaving it
  // would still count as a loss.
  expect([titles(), editor.model.isChanged]).toEqual([['Oil <img src=x>', 'Figs'], false])

  add(2, { item: 'New' })
  expect(editor.place).toMatchObject({ domID: '3' })
  await onCancel(editor)
  expect(titles()).toHaveLength(2)

  await onOpen(editor, { event: 'open', row: '1' })
  type('Soap')
  await onDone(editor)
  await onOpen(editor, { event: 'open', row: '2' })
  await onDelete(editor)
  expect(titles()).toEqual(['Soap'])
  expect(editor.rows.getLastDomId(2)).toBe('3')
})

test('a sub-form has the rows of the line that it was opened from, until it is closed for that line', async () => {
  await onOpen(editor, { event: 'open', row: '1' })
  const link = page.getByRole('button', { name: 'Batches' })
  // Ada and Cleo have line number 1; Bea has 2 and must not show up.
  await expect.element(link).toHaveTextContent('Ada Cleo')
  await onOpen(editor, { event: 'open', form: 3 })
  expect(titles()).toEqual(['Ada', 'Cleo'])
  await onOpen(editor, { event: 'open', row: '3' })
  // Cleo is now open to be filled in, so only Ada still has a title.
  expect(titles()).toEqual(['Ada'])
  await onDone(editor, { row: '3' })
  expect(titles()).toEqual(['Ada', 'Cleo'])
  // Without a row this closes the sub-form itself and leads back to the line it was opened from;
  // with a row, as before, it closes just that row.
  await onDone(editor)
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2, domID: '1' })

  protectSubForm(editor, editor.rows.get(2, '1'), '3')
  await expect.element(link).toBeDisabled()
  showFreeFormPage(editor, 2, '2')
  await expect.element(link).toBeEnabled()
  unprotectSubForm(editor, 2, '1')
  showFreeFormPage(editor, 2, '1')
  await expect.element(link).toBeEnabled()

  await onDelete(editor)
  expect(batches()).toEqual(['Bea'])
  add(3, { line: '2', batch: 'New' })
  chooseRow(editor, 2, '2', false)
  expect(batches()).toEqual([])
  // Another line is looked at meanwhile.
  add(2, { line: '3', item: 'New' })
  await onCancel(editor)
  // Choosing the line again brings back Bea, who came with the record, but not the batch that was
  // added before the line was given up.
  chooseRow(editor, 2, '2', true)
  expect(batches(editor.model.get('Detail2.2.line').value)).toEqual(['Bea'])
})

test('what is closed for a line that is deleted is open for the next one with its number', async () => {
  protectSubForm(editor, editor.rows.get(2, '2'), '3')
  await onOpen(editor, { event: 'open', row: '2' })
  await onDelete(editor)
  // This line has the id 3 but the number 2, like the deleted one. Had the closing been kept under
  // the number, it would hit this line too.
  add(2, { line: '2', item: 'New' })
  await expect.element(page.getByRole('button', { name: 'Batches' })).toBeEnabled()
})

test('rows of a sub-form are filled in where they stand, one at a time, and each can be given up alone', async () => {
  await onOpen(editor, { event: 'open', row: '1' })
  await onOpen(editor, { event: 'open', form: 3 })
  const fill = async (row: string, batch: string): Promise<void> => {
    await onOpen(editor, { event: 'open', form: 3, row })
    await page.getByLabelText('batch').fill(batch)
  }
  await fill('1', 'Alma')
  await fill('3', 'Carl')
  // Opening row 3 closed row 1 and kept what was entered there. Carl is in the record already, but
  // his row is still open and so has no title.
  expect([titles(), batches('1')]).toEqual([['Alma'], ['Alma', 'Carl']])
  await onCancel(editor, { row: '3' })
  expect([titles(), names()]).toEqual([['Alma', 'Cleo'], 'Done Cancel Add'])

  add(3, { line: '1', batch: 'Dora' })
  expect(names()).toBe('Done Cancel Add')
  await onCancel(editor, { row: '4' })
  await onOpen(editor, { event: 'open', form: 3, row: '3' })
  // Deletes the row that is open, here the third, since no row is named.
  await onDelete(editor)
  expect([titles(), batches()]).toEqual([['Alma'], ['Alma', 'Bea']])

  // The answer to the dialog has to come before this can end, so it is awaited only after the
  // click.
  const cancelled = onCancel(editor)
  await page.getByRole('alertdialog').getByRole('button', { name: 'Drop changes' }).click()
  await cancelled
  // Dropping the changes undoes everything since the sub-form was opened: Alma is Ada again and
  // the deleted Cleo is back.
  expect([editor.place, batches('1')]).toMatchObject([{ formNo: 2, domID: '1' }, ['Ada', 'Cleo']])
})

/**
 * Gives the batches of one line, or all of them without a line. It may stand below tests that use
 * it, because their bodies run only after the whole module has been evaluated.
 */
const batches = (line?: string): (string | undefined)[] => editor.rows.of(3, line).map(({ fields }) => fields.get('batch')?.value)
/** Puts a new row into a form, and opens it. */
function add(form: number, values: Record<string, string>): void {
  // Gives the id that is free next, not one in use. The row has to be stored under it before it
  // can be shown.
  const domID = editor.rows.getLastDomId(form)
  const fields = new Map(Object.entries(values).map(([name, value]) => [name, { value, attributes: {} }]))
  editor.rows.store({ form, domID, attributes: {}, fields })
  showRow(editor, form, domID, true)
}

test.each([
  ['a new line goes', () => add(2, { line: '3', item: 'New' }), '3'],
  ['an old one is as it was', () => onOpen(editor, { event: 'open', row: '1' }), '1'],
])('%s when it is cancelled, also after a visit to what belongs to it', async (_, open, line) => {
  // The number is changed to 7 before the sub-form is visited, so the visit happens under a key
  // that cancelling has to take back, along with the batch added there.
  await open()
  editor.model.type(`Detail2.${line}.line`, '7')
  editor.model.type(`Detail2.${line}.item`, 'Soap')
  await onOpen(editor, { event: 'open', form: 3 })
  add(3, { line: '7', batch: 'Dora' })
  await onDone(editor)
  // An old line brings Ada and Cleo along to number 7, a new one has only Dora; in both cases she
  // comes last.
  expect([editor.place, batches('7').at(-1)]).toMatchObject([{ formNo: 2, domID: line }, 'Dora'])

  const cancel = async (answer: string): Promise<void> => {
    const done = onCancel(editor)
    await page.getByRole('alertdialog').getByRole('button', { name: answer }).click()
    await done
  }
  await cancel('Keep editing')
  expect(editor.place.kind).toBe('form')
  await cancel('Drop changes')
  // After dropping, nothing is left under number 7, the old batches are under 1 again, and the
  // record counts as unchanged.
  expect([titles(), batches('1'), batches('7'), editor.model.isChanged]).toEqual([['Oil <img src=x>', 'Figs'], ['Ada', 'Cleo'], [], false])
})

test('what belongs to a line stays with it when its key changes, also where another line has had the same for a while', async () => {
  const { details, model, rows } = editor
  details.object.subForms = '3,4'
  // A second sub-form with the same parent key shows that a changed key is followed in each of
  // them, not just in the one that was visited.
  details.forms = [...details.forms, { ...details.getFormDetails(3)!, no: '4' }]
  model.loadDetailXml(4, '<Root><Detail4 domID="1"><line>1</line><batch>Zoe</batch></Detail4></Root>')
  const rename = async (row: string, key: string): Promise<void> => {
    await onOpen(editor, { event: 'open', row })
    editor.model.type(`Detail2.${row}.line`, key)
    await onDone(editor)
  }
  await onOpen(editor, { event: 'open', row: '1' })
  editor.model.type('Detail2.1.line', '7')
  await onOpen(editor, { event: 'open', form: 3 })
  expect(titles()).toEqual(['Ada', 'Cleo'])
  // The first call leaves the sub-form, the second the line.
  await onDone(editor)
  await onDone(editor)
  expect([batches('1'), batches('2'), batches('7')]).toEqual([[], ['Bea'], ['Ada', 'Cleo']])
  expect(rows.of(4, '7').length).toBe(1)

  await rename('2', '7')
  await onOpen(editor, { event: 'open', row: '1' })
  await onCancel(editor)
  await rename('1', '8')
  expect([batches('7'), batches('8')]).toEqual([['Bea'], ['Ada', 'Cleo']])

  await onOpen(editor, { event: 'open', row: '2' })
  await page.getByLabelText('line').fill('1')
  expect([batches('7').length, batches('1')]).toEqual([1, []]) // it may become "12"
  // Leaving the field settles the number, and only then does Bea move from 7 to 1.
  await page.getByLabelText('item').click()
  expect([batches('7'), batches('1')]).toEqual([[], ['Bea']])
})

test.each([
  ['a key that another line has', '2', '1', '3'],
  ['no key', '', '1', '3'],
  ['a key of its own', '9', '1', '9'],
  ['a key that its user enters', '2', '0', '2'],
])('a new line that comes with %s is given one only where it needs it', (_, value, protect, expected) => {
  const fields = new Map([['line', { value, attributes: { protect } }]])
  const row = giveOwnKey(editor, { form: 2, domID: '3', attributes: {}, fields })
  expect(row.fields.get('line')?.value).toBe(expected)
})

test('lines that the server proposes without a number have one each, by which their batches belong to them', () => {
  // With no lines left, numbering starts at 1.
  editor.model.clear(2)
  const line = '<Detail2><line protect="1"/><item>Oil</item></Detail2>'
  proposeRows(editor, 2, `<Root>${line}${line}</Root>`)
  expect(editor.rows.of(2).map(({ fields }) => fields.get('line')!.value)).toEqual(['1', '2'])

  // What comes with a line belongs to it.
  for (const form of [2, 3]) editor.model.clear(form)
  // The batch comes without a number too, and gets that of the line it arrived with.
  proposeRows(editor, 2, `<Root>${line}<Detail3><line/><batch>Dora</batch></Detail3></Root>`)
  expect(batches('1')).toEqual(['Dora'])

  // Where the line isn't taken, that isn't either: his own line may have the same number.
  editor.model.clear(3)
  editor.model.type('Detail2.1.item', 'Tea')
  proposeRows(editor, 2, '<Root><Detail2><line>1</line></Detail2><Detail3><line>1</line><batch>Emil</batch></Detail3></Root>')
  expect(batches('1')).toEqual([])
})

test('a row that can not be written is told, and stays in front of its user', async () => {
  await onOpen(editor, { event: 'open', row: '1' })
  // Loads an attribute that can be read but makes writing the row fail later, when the record is
  // finished.
  editor.model.loadDetailXml(2, '<Detail2 domID="1"><item name·s="">Oil</item></Detail2>')
  type('Soap')
  pressButton(editor, { event: 'finish' })
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Your entry is still here')
  await page.getByRole('alertdialog').getByRole('button').click()
  expect(editor.place).toMatchObject({ kind: 'form', formNo: 2, domID: '1' })
  expect(editor.model.get('Detail2.1.item').value).toBe('Soap')
})

test('each place has the buttons that lead on from it, and a record that is viewed none that change it', () => {
  // Kept as functions, because the buttons depend on the place shown at the moment they are read.
  const places = [() => showForm(editor, 1), () => showForm(editor, 2), () => showFreeFormPage(editor, 2, '1'), () => showForm(editor, 3)]
  const offered = (): string[] =>
    places.map((show) => {
      show()
      return names()
    })
  // Delete is declared for the lines but offered only in an opened one. The batches declare
  // Finish, yet as a sub-form they offer Done, which leads back to their line.
  expect(offered()).toEqual(['Next Cancel', 'Previous Finish Add', 'Done Cancel Delete', 'Done Cancel Add'])
  editor.mode = 'V'
  expect(offered()).toEqual(['Next', 'Previous', 'Done', 'Done'])
})

test('back leads from a row to the others, keeps what was typed there, and only then out of the record', async () => {
  await onOpen(editor, { event: 'open', row: '1' })
  type('Soap')
  const step = async (): Promise<boolean> => {
    // Whether the step is taken is known at once, but the order it starts goes on running; the
    // next step has to wait for its end.
    const isTaken = stepBack(editor)
    await vi.waitFor(() => expect(editor.order.running).toBeUndefined())
    return isTaken
  }
  expect([await step(), titles()]).toEqual([true, ['Soap', 'Figs']])
  expect([await step(), editor.formNo]).toEqual([true, 1])
  // On the first form there is nowhere further back within the record, so the step is left to the
  // caller.
  expect(await step()).toBe(false)
})

test('quantities are counted beside their rows, a package at a time, and a scanned word presses a button', async () => {
  const action = readAction(
    new DOMParser().parseFromString('<action formNo="2" action_arg="A"><s argVal="amount"/></action>', 'text/xml').documentElement,
  )
  editor.details.createActionWrapper([action])
  editor.model.setFieldValue('Detail2.2.item_integral_qty', '1,000')
  showForm(editor, 2)
  await page.getByRole('button', { name: 'More' }).nth(1).click()
  expect(editor.model.get('Detail2.2.amount').value).toBe('1007')
  expect(editor.model.isChanged).toBe(true)
  editor.model.take([['Detail2.2.amount', { value: '600' }]]) // all that there are
  const quantity = page.getByRole('textbox', { name: 'Quantity' }).nth(1)
  await expect.element(quantity).toHaveValue('600')

  // Form, row and field together point at one quantity, so the refusal can put the focus there and
  // show its message beside it.
  const error = { id: '', type: 'E', field: 'amount', form: '2', domID: '2', message: 'Too many', description: '' }
  const told = settleRefusal(editor, { kind: 'refused', message: 'Refused', warning: false, errors: [error], text: '' })
  await page.getByRole('alertdialog').getByRole('button').click()
  await told
  await expect.element(quantity).toHaveFocus()
  await expect.element(page.getByText('Too many')).toBeVisible()

  session.page.commands.prev = 'BACK'
  // Only a word that is set as a command is taken; any other is refused and presses nothing.
  expect([runCommand(editor, 'FORTH'), runCommand(editor, 'BACK')]).toEqual([false, true])
  await vi.waitFor(() => expect(editor.formNo).toBe(1))
})

test('of the pages of a row the first may stay empty, and those behind it that are mandatory may not', () => {
  const { details } = editor
  details.getFormDetails(2)!.formType = '2:MP:6'
  details.forms = [...details.forms, ...['4', '5'].map((no) => ({ ...details.getFormDetails(1)!, no }))]
  details.object.mandatoryForms = '4,5'
  // Forms 4 and 5 are both mandatory and empty, but 4 is the first page behind the line and is
  // passed over, so 5 is reported. Once 5 has a row, nothing is.
  expect(findEmptyPage(editor, 2, '1')).toBe(5)
  editor.model.loadDetailXml(5, '<Root><Detail5 domID="1"><city>Metz</city></Detail5></Root>')
  expect(findEmptyPage(editor, 2, '1')).toBeUndefined()
})

test.each([
  ['E', 'NS', false, 'next'],
  ['E', 'S', false, 'finish'],
  ['E', 'NS', true, 'scan'],
  ['S', 'NS', false, undefined],
  ['E', 'Q', false, undefined],
])('a scan on a form of mode %s with the actions %s, continuous: %s, leads to %s', (selectionMode, letters, isContinuous, leadsTo) => {
  const details = new ObjDetails('scanned')
  details.forms = [{ no: '1', selectionMode } as ObjFormDetails]
  // Each letter becomes the id of one action on form 1, so NS gives two. With both there, next
  // wins over finish, and a continuous scan wins over either.
  details.createActionWrapper([...letters].map((id) => ({ formNo: '1', id }) as ActionInfoBean))
  expect(configureScanInput(details, 1, isContinuous)).toBe(leadsTo)
})
