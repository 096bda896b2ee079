/*
 * Checks how a row fills the two kinds of field marks, in plain titles and in markup, where values
 * are escaped. Both template tests work on one shared details object.
 */
import { expect, test } from 'vitest'
import { ObjDetails } from '../details/ObjDetails.ts'
import { getFeedHtmlTitle, getFeedTitle, getFormFeedTitle } from './feedTitles.ts'

const details = new ObjDetails('sales_order')
/**
 * Changes the shared object instead of copying it, so a template stays until the next call.
 */
const withTemplate = (dispMetadata: string): ObjDetails => Object.assign(details, { forms: [{ no: '1', dispMetadata }] })
const row = { name: 'Smørrebrød & Søn <Aps>', city: 'null', status: 'C', note: '{status}', chg_date: '01-Jan-2026', chg_user: 'DEMO' }

// The note's value "{status}" must not be filled in again, and "constructor" stays empty because
// only the row's own fields count.
test.each([
  ['thumb@img{name}, {city}', 'Smørrebrød & Søn <Aps>, '],
  ['{note} {missing}{constructor}', '{status} '],
  // Without a template a row still gets a name of its own.
  ['', '01-Jan-2026 - DEMO'],
  // Marks of the other kind
  ['thumb@img<status>, <name>', 'C, Smørrebrød & Søn <Aps>'],
  // Braces beside tags: the tags are markup.
  ['<b>{status}</b> {note}', '<b>C</b> {status}'],
  ['<html>{status} <b>{note}</b></html>', '<html>C <b>{status}</b></html>'],
])('by the template of its form %j a row is called %j', (template, title) => {
  expect(getFormFeedTitle(withTemplate(template), row, 1)).toBe(title)
})

test('values are text within markup, also those of a whole form', () => {
  expect(getFeedHtmlTitle(withTemplate('<html><b>{name}</b></html>'), row, 1)).toBe('<html><b>Smørrebrød &amp; Søn &lt;Aps&gt;</b></html>')
  expect(getFeedHtmlTitle(withTemplate('thumb@img<b>{name}</b>'), row, 1)).toBe('<b>Smørrebrød &amp; Søn &lt;Aps&gt;</b>')
  // The form number 1 and the id's last part, 7, make the prefix "Detail1.7."; the 2 in the id
  // plays no part.
  expect(getFeedHtmlTitle(withTemplate('{qty}'), { 'Detail1.7.qty': '12' }, 1, 'Detail2.7')).toBe('12')
  expect(getFeedHtmlTitle(details, { line_no__tax: '3', tax_amt: '18.00' }, -1)).toMatch(/#<b>3<\/b>.* =&nbsp;<b>18\.00<\/b>/)
})

test('a text goes with its value, and a first one that is empty is named; a column that is not there is passed over', () => {
  expect(getFeedTitle(row, '<city> in <status> or <city>')).toBe('No value for city in C')
  // The row has no region, so nothing is said of it. The title is still empty at " - ", which is
  // therefore stripped before C, and ", " goes with the second region.
  expect(getFeedTitle(row, '<region> - <status>, <region> in <chg_date>')).toBe('C in 01-Jan-2026')
  expect(getFeedTitle({}, '<city>')).toBe('No value for defined fields <city>')
})
