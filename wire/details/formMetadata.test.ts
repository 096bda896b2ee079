/*
 * Writes a layout and reads it back, then checks which elements are skipped and which texts are
 * refused as a whole.
 */
import { expect, test } from 'vitest'
import { formMetadata, parseTokenizedString, readOptions, writeMetadata, writeOptions } from './formMetadata.ts'

test('a layout comes back as it was written, whatever its texts hold', () => {
  // "C+" needs its plus encoded, since decode turns a bare one into a blank. The blanks after "L"
  // are lost on purpose: readOptions trims both parts.
  const options = [
    ['Open & new', 'O'],
    ['50 % = half', ''],
    ['Закрыт', 'C+'],
    // From a column of fixed length.
    ['Lorry', 'L   '],
  ] as const
  const written = writeMetadata({
    ColumnObject: [{ name: 'qty', type: 'decimal', precision: '3' }, { name: 'status' }],
    TextObject: [{ name: 'qty_t', text: 'Qty: "net" <kg> & more' }],
    table_column: [{ name: 'status', key: 'yes', values: writeOptions(options) }],
  })
  const read = formMetadata.read(written)
  expect(read.ColumnObject.map(({ name, precision, format }) => [name, precision, format])).toEqual([
    ['qty', '3', ''],
    ['status', '', ''],
  ])
  expect(read.TextObject[0]?.text).toBe('Qty: "net" <kg> & more')
  expect([...readOptions(read.table_column[0]!.values)]).toEqual(options.map(([shown, kept]) => [shown, kept.trim()]))
})

test('kinds are known in any case, and others are left out', () => {
  // The last separator leaves an empty piece, which names no kind and is skipped just as "Ruler"
  // is.
  const layout = parseTokenizedString('columnobject~OBJSEP~name=a~ELEMSEP~Ruler~OBJSEP~x=1~ELEMSEP~')
  expect(layout).toMatchObject({ ColumnObject: [{ name: 'a' }], TextObject: [], table_column: [], group: [], GroupBox: [] })
})

// The first four lack "~ELEMSEP~", which `read` asks for. The last has it, but its ColumnObject
// comes without attributes, so readElement throws.
test.each(['', 'false', '<html></html>', 'ColumnObject~OBJSEP~name=a', 'ColumnObject~ELEMSEP~'])(
  'what is no layout is refused: %s',
  (text) => expect(() => formMetadata.read(text)).toThrow(),
)
