/*
 * Runs a table of column attributes and raw values through the steps by which a column gets its
 * words: a layout is written as metadata and parsed back, its options are awaited, and its columns
 * are described. The finished field then goes to `wordsFor`, `valuesOf` and `inWords`, each of
 * which has its own expectation in the table. A title is expected to read as in lists unless a
 * case gives a fifth entry, as those with plain numbers do.
 */
import { beforeEach, expect, test } from 'vitest'
import { enter } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { parseTokenizedString, writeMetadata, writeOptions } from '../../wire/details/formMetadata.ts'
import '../../start/formats.ts'
import { session } from '../core/session.ts'
import { valuesOf } from '../feeds/filters/columns.ts'
import { comingOptions, sendForOptions } from '../objects/details/listOptions.ts'
import { ObjDetails } from '../objects/details/ObjDetails.ts'
import { columnsOf } from './describeFields.ts'
import { inWords, wordsFor } from './wordsFor.ts'

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await enter('DEMO')
})

/**
 * The two codes differ only in case, so a lookup that ignores case would confuse them. With
 * "d,D,x" the words keep the order of the value, while the filter follows the order of these
 * options and puts the unknown "x" last.
 */
const values = writeOptions([
  ['Draft', 'D'],
  ['Closed', 'd'],
])

/** What lists say of a value, what the smart filter offers of it, and how a title has it where it isn't the same. */
test.each<[Record<string, string>, string, string, string[], string?]>([
  [{ format: '[yes/no]' }, 'true', 'Yes', ['Yes']],
  [{ format: '[yes/no]' }, 'N', 'No', ['No']],
  [{ format: '[yes/no]' }, '', '', []],
  [{ format: '[On/Off]' }, 'Y', 'On', ['On']],
  [{ values }, 'd', 'Closed', ['Closed']],
  [{ values, type: 'decimal' }, 'D', 'Draft', ['Draft']],
  [{ values, format: '[multiInput]' }, 'd,D,x', 'Closed, Draft, x', ['Draft', 'Closed', 'x']],
  // Options that the layout doesn't have: they lie in a file of their own.
  [{ source: 'price_lists' }, 'G', 'Gastronomy 2027', ['Gastronomy 2027']],
  [{ source: 'price_lists', format: '[multiInput]' }, 'R,G', 'Retail 2027, Gastronomy 2027', ['Retail 2027', 'Gastronomy 2027']],
  [{ source: 'nowhere' }, 'G', 'G', ['G']],
  [{ format: '[textwithclass]', source: 'tastes' }, 'type:L:Arabica,type:A:Nuts', 'Arabica...', ['Arabica', 'Nuts']],
  [
    { format: '[answers]' },
    '[{"ANSW_TEXT":"Rye","IS_CORRECT_ANSW":"Y"},{"ANSW_TEXT":"Oat","IS_CORRECT_ANSW":"N"}]',
    'Rye ✓, Oat',
    ['Rye ✓, Oat'],
  ],
  [{ type: 'decimal', precision: '2' }, '5656.95', '5,656.95', ['5,656.95'], '5656.95'],
  [{ type: 'decimal' }, '12345678901234567', '12,345,678,901,234,567', ['12,345,678,901,234,567'], '12345678901234567'],
  [{ format: '[percentage]' }, '35', '35 %', ['35 %'], '35'],
  [{ format: '[rating,5]' }, '4', '4/5', ['4/5']],
  [{ format: '[daterange]' }, '05-Jan-2027..09-Jan-2027', '05-Jan-2027 – 09-Jan-2027', ['05-Jan-2027 – 09-Jan-2027']],
])('of %o with "%s" people read "%s"', async ({ values = '', ...column }, value, words, answers, title = words) => {
  // The options go into `table_column` and all other attributes into `ColumnObject`; the name "x"
  // ties the two together.
  const layout = parseTokenizedString(writeMetadata({ ColumnObject: [{ name: 'x', ...column }], table_column: [{ name: 'x', values }] }))
  sendForOptions(layout)
  // Awaited before the columns are described, because the words for a code such as "G" of
  // price_lists come with these options.
  await comingOptions(layout)
  const columns = columnsOf(layout, new ObjDetails('order'), 1)
  const field = columns.get('x')!
  expect(wordsFor(field, value)).toBe(words)
  // Only the first part of each entry is compared, the words on offer; an empty value must offer
  // nothing.
  expect(valuesOf(new Set([value]), field, []).map(([one]) => one)).toEqual(answers)
  expect(inWords({ x: value }, '{x}', columns)).toEqual({ x: title })
})
