import { expect, test } from 'vitest'
import { readList, readMap, writeMap } from './lists.ts'

test.each(['Main depot', 'Łódź, Hall 3', '{a=b}', ' 100%, ', '%2C', 'http://depot:8080/?a=b', ''])(
  'a value comes back from the text of its map: "%s"',
  (value) => {
    expect(readMap(writeMap({ curUser: 'ann', value, last: 'x' }))).toEqual({ curUser: 'ann', value, last: 'x' })
  },
)

test('texts from before the encoding are read as they were meant', () => {
  expect(readMap('{curUser=ann , curAppDesc=5% off, a=b=c, loose}}')).toEqual({
    curUser: 'ann',
    curAppDesc: '5% off',
    a: 'b=c',
    '': 'loose',
  })
  expect(writeMap({ curUser: 'ann', curDescrLable: 'SFA [Sales Force Automation]' })).toBe(
    '{curUser=ann, curDescrLable=SFA [Sales Force Automation]}',
  )
  expect(readMap('{}')).toEqual({})
})

test.each([
  ['a, b ,,null', ',', ['a', 'b']],
  ['x~~~y z', '~~~', ['x', 'y z']],
  ['NULL', ';', []],
])('a list kept as "%s"', (text, separator, list) => {
  expect(readList(text, separator)).toEqual(list)
})
