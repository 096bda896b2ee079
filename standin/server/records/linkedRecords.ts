/*
 * Draws the chain of records that came of one another, such as a record and those that name it in
 * their "follows" column. From the record asked for, sendChain goes back to the first one, then
 * collects its followers downwards and draws them in that order. The reply has the HTML together
 * with the data of the same records. Both walks need data in which no record follows itself by a
 * detour, or they wouldn't end.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { writeText, writeXml } from '../../../kit/texts/xml.ts'
import { type LinkedRecord, writeLinkedRecords } from '../../../wire/records/linkedRecords.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { findOwner, recordsFor } from '../businessData.ts'
import type { BusinessObject, Column, InChain } from '../businessObject.ts'
import { inWords } from '../lookups/choices.ts'
import { company } from '../readCompany.ts'
import type { Visitor } from '../visitors.ts'
import { readable } from './readable.ts'
import type { Row } from './recipes.ts'

interface Link {
  object: BusinessObject
  chain: InChain
  row: Row
  id: string
}

const columnOf = ({ forms }: BusinessObject, name?: string): Column | undefined => forms[0]!.columns.find((one) => one.name === name)

/**
 * Gives undefined for an unknown object, one without a chain, or a record that isn't found. The
 * walk back in sendChain ends on this.
 */
function linkOf(visitor: Visitor, code = '', id = ''): Link | undefined {
  const object = findOwner(code)
  const row = object && recordsFor(visitor, object.code).find(id)
  return object?.chain && row ? { object, chain: object.chain, row, id } : undefined
}

const before = (visitor: Visitor, { object, chain: { follows }, row }: Link): Link | undefined =>
  linkOf(visitor, columnOf(object, follows)?.object, row[follows ?? ''])

/** A record and all that came of it. */
const withFollowers = (visitor: Visitor, link: Link): Link[] => [
  link,
  ...company.objects.flatMap((object) => {
    // An object follows if its "follows" column refers to the object of this link. Its matching
    // rows are then searched for followers of their own, so a record stands directly before what
    // came of it.
    const { chain, like } = object
    if (like || !chain?.follows || columnOf(object, chain.follows)?.object !== link.object.code) return []
    const records = recordsFor(visitor, object.code)
    const rows = records.rows().filter((row) => row[chain.follows!] === link.id)
    return rows.flatMap((row) => withFollowers(visitor, { object, chain, row, id: records.company.keyOf(row) }))
  }),
]

function sendChain({ visitor, values: { OBJNAME, REFID } }: Asked): string {
  const own = linkOf(visitor, OBJNAME, REFID)
  let first = own
  // If C follows B and B follows A, asking for C ends with A as first, and the chain is drawn as
  // A, B, C.
  for (let link = own; link; link = before(visitor, link)) first = link
  const links = first ? withFollowers(visitor, first) : []
  // A record that nothing precedes or follows is no chain, and neither is one that wasn't found.
  if (links.length < 2) return 'Failure'
  // The id alone wouldn't do, since records of different objects may share one.
  const isOwn = ({ object, id }: Link): boolean => object === own?.object && id === own.id
  const html = drawOverview(links[0]!) + links.map((link) => draw(link, isOwn(link))).join('')
  return writeLinkedRecords({ html, records: links.map(toRecord) })
}

/**
 * Key columns are joined by colons: two of them, "a" and "b", give "a:b".
 */
const toRecord = ({ object, row, id }: Link): LinkedRecord => ({
  object: object.code,
  id,
  title: object.forms[0]!.title,
  data: row,
  keyNames: object.forms[0]!.columns.flatMap(({ key, name }) => (key ? name : [])).join(':'),
})

const drawings = createRequire(import.meta.url)
/**
 * Cuts away what precedes the first class attribute, and that attribute too, then begins the
 * element anew. The s flag lets the dot cross line breaks. Icons are hidden from screen readers,
 * as the text beside them says enough.
 */
const icon = (name: string): string =>
  readFileSync(drawings.resolve(`lucide-static/icons/${name}.svg`), 'utf8').replace(
    /^.*?class="[^"]*"/s,
    '<svg class="icon" aria-hidden="true"',
  )

/**
 * A name that is no column of the first form gives the plain value of the row, or an empty text.
 */
function wordsOf({ object, row }: Link, name = ''): string {
  const column = columnOf(object, name)
  return column ? inWords(column, row[name]) : (row[name] ?? '')
}

/** A call with texts: a key may hold an apostrophe. */
const call = (name: string, texts: string[], last: string): string =>
  `${name}(${[...texts.map((text) => (text.includes("'") ? `"${text}"` : `'${text}'`)), last].join(',')})`

/** A head that opens what is told of the record, and the button for what can be done with it. */
function draw(link: Link, isOwn: boolean): string {
  const { object, chain, row, id } = link
  const { icon: drawing, state = '', tones = {}, date = '', amount = '', details } = chain
  const { code, refSeries = '', forms } = object
  const tone = tones[row[state] ?? ''] ?? 'plain'
  const name = `${forms[0]!.title} ${id}`
  const text = (element: string, value: string, style = ''): string => writeXml(element, writeText(value), style ? { class: style } : {})
  // Stays empty if the chain names no amount, and then the head has no element for it. 1234.5
  // becomes "1,234.50".
  const sum = amount && Number(row[amount]).toLocaleString('en', { minimumFractionDigits: 2 })
  // Empty parts are dropped before joining, so that no dot stands beside nothing.
  const below = [state && text('em', wordsOf(link, state), tone), writeText(row[date] ?? '')]
  const head =
    writeXml('span', icon(drawing), { class: `mark ${tone}` }) +
    writeXml('span', text('strong', name) + writeXml('small', below.filter(Boolean).join(' · '))) +
    (sum && writeXml('span', text('strong', sum), { class: 'amount' }))
  const lines = details.map((column) =>
    writeXml('tr', text('th', columnOf(object, column)?.label ?? '') + text('td', wordsOf(link, column))),
  )
  // Gives column, wanted value and present value for each of the three ends. What an object lacks
  // becomes an empty text, so the nine arguments keep their places in the call.
  const ends = (['confirm', 'cancel', 'close'] as const).flatMap((end) => {
    const column = object[`${end}Col`] ?? ''
    return [column, object[`${end}Val`] ?? '', row[column] ?? '']
  })
  const header = {
    type: 'button',
    class: 'accordion',
    expanded: 'false',
    'aria-expanded': 'false',
    objName: code,
    refId: id,
    refSer: refSeries,
    ...(isOwn && { 'aria-current': 'true' }),
    onclick: 'openAccordion(this)',
  }
  // The last argument is written without quotes, so that the browser passes its event and not a
  // word.
  const onclick = call('showObjActionsInClient', [id, code, refSeries, ...ends], 'event')
  return writeXml(
    'div',
    writeXml('button', head, header) +
      writeXml('div', writeXml('table', lines.join(''), { class: 'table' }) + writeXml('div', '', { id: `attachImageDiv${id}` })) +
      writeXml('button', icon('ellipsis'), { type: 'button', class: 'button moreImg', 'aria-label': `Actions of ${name}`, onclick }),
    { class: 'linkedRecord' },
  )
}

/** What the first record says, column by column, above the chain. */
function drawOverview(link: Link): string {
  const { overview = [] } = link.chain
  // Heads and values go through the same list of columns, which keeps a value under its head.
  const line = (element: string, textOf: (name: string) => string): string =>
    writeXml('tr', overview.map((name) => writeXml(element, writeText(textOf(name)))).join(''))
  const heads = line('th', (name) => columnOf(link.object, name)?.label ?? '')
  return overview.length ? writeXml('table', heads + line('td', (name) => readable(wordsOf(link, name))), { class: 'table' }) : ''
}

export const linkedRecords: SessionAnswers = { TransLinkDataServlet: sendChain }
