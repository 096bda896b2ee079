/*
 * Checks when checkForm lets a page be left with required fields still empty. Each test gets a
 * fresh editor with two pages of the same three required columns, shows one, types into the model
 * and compares the verdict with the rows that would be sent. Page 2 may be left out; page 1 may
 * not.
 */
import { beforeEach, expect, test } from 'vitest'
import { toggles } from '../../../formats/switches/toggle.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { type ObjFormDetails, plainForm } from '../../../wire/details/formDetails.ts'
import { parseTokenizedString, writeMetadata } from '../../../wire/details/formMetadata.ts'
import { addKinds } from '../../fields/kinds.ts'
import { FormLayouts } from '../../objects/details/FormLayouts.ts'
import { createEditor } from '../createEditor.ts'
import type { Editor } from '../Editor.ts'
import { ZynTransEditor } from '../ZynTransEditor.ts'
import { checkForm } from './checkForm.ts'
import { showForm } from './showForm.ts'

addKinds(toggles)

/** A visit with a second page on which a reason must be given, and switches. */
let editor: Editor
beforeEach(() => {
  openStartPage()
  const object = { name: 'visit', type: 'T', title: 'Visits', id: '1' }
  const page = { left: new AbortController().signal, refresh() {}, back() {} }
  editor = createEditor({ object, mode: 'A', keys: '', preset: {}, offline: false }, ZynTransEditor, page)
  const { details } = editor
  details.forms = ['1', '2'].map((no) => ({ ...plainForm, no, scrFlag: 'F' }) as ObjFormDetails)
  // No page is mandatory here, so the fields of page 2 are checked only once it has a row.
  details.object.mandatoryForms = ''
  editor.layouts = new FormLayouts(details)
  const formats = { reason: '', urgent: '[yes/no]', cooled: '[On/Off]' }
  const columns = Object.entries(formats).map(([name, format]) => ({ name, format, required: '1' }))
  for (const no of ['1', '2']) editor.layouts.setFormColumnInfo(no, parseTokenizedString(writeMetadata({ ColumnObject: columns })))
})

test('a page that may stay empty keeps nobody, and sends nothing, until somebody enters something there', () => {
  showForm(editor, 2)
  editor.model.take([['Detail2.1.reason', { error: 'Fill this in' }]]) // the user has gone through the field
  expect([checkForm(editor), editor.rows.allDetails()]).toEqual([true, ''])
  editor.model.type('Detail2.1.urgent', 'true')
  // The switch that is on gives the page a row, so the missing reason now counts.
  expect(checkForm(editor)).toBe(false)
  // He has thought better of it.
  editor.model.type('Detail2.1.urgent', 'false')
  // With both switches off and the reason still missing, checkForm blanks the switches itself.
  // That empties the row, and nothing is left to send.
  expect([checkForm(editor), editor.rows.allDetails()]).toEqual([true, ''])
  editor.model.type('Detail2.1.urgent', 'true')
  editor.model.type('Detail2.1.reason', 'Rain')
  expect(checkForm(editor)).toBe(true)
  // Nobody touched "cooled": its "N" is filled in by checkForm, which does so only when no field
  // is wrong.
  expect(editor.model.buildRowMap(2, '1')).toMatchObject({ reason: 'Rain', urgent: 'true', cooled: 'N' })
  // The same once he has come back to it.
  editor.model.type('Detail2.1.reason', '')
  editor.model.type('Detail2.1.urgent', 'false')
  // The "N" filled in before counts as off, too, and doesn't hold the page back.
  expect([checkForm(editor), editor.rows.allDetails()]).toEqual([true, ''])
})

test('what somebody has taken out of a page does not come back with what the server proposes for it', () => {
  showForm(editor, 2)
  for (const reason of ['Rain', '']) editor.model.type('Detail2.1.reason', reason)
  editor.model.type('Detail2.1.urgent', 'false')
  // This call has to come before the default rows: it blanks the switch, and the row stays known
  // as emptied.
  expect(checkForm(editor)).toBe(true)
  editor.rows.takeDefaultRows(2, '<Root><Detail2 domID="1"><reason>Rain</reason></Detail2></Root>')
  expect(editor.model.get('Detail2.1.reason').value).toBe('')
})

test.each(['the first page', 'a mandatory page'])('%s is checked in any case', (which) => {
  if (which === 'a mandatory page') editor.details.object.mandatoryForms = '2'
  showForm(editor, which === 'the first page' ? 1 : 2)
  // Nothing was entered on either page, so the same state that lets page 2 pass above fails here
  // on the missing reason.
  expect(checkForm(editor)).toBe(false)
})
