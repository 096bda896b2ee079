import { expect, test } from 'vitest'
import { holds, readExpression } from './expression.ts'

const row = { region: 'N', qty: '10', price: 9.5, code: '01', name: `O'Hara && "Sons"`, closed: false, empty: null }

test.each<[string, boolean]>([
  [`region == 'N' && qty >= '9'`, true],
  [`value.region== 'S'||value.price<10`, true],
  [`region == 'S' && region == 'N' || qty == 10`, true],
  [`region == 'S' && (region == 'N' || qty == 10)`, false],
  [`!(region == 'S') && !closed && region != "S"`, true],
  [`name == 'O\\'Hara && "Sons"'`, true],
  [`code == '1'`, false],
  [`code == '01 ' && code != '01 x'`, true],
  [`empty == '' && missing == ''`, true],
  [`region > 'M' && region <= 'N' && price > -1`, true],
  [`REGION == 'N' && Constructor == ''`, true],
  [`constructor`, false],
])('%s', (text, answer) => {
  expect(holds(readExpression(text), row)).toBe(answer)
})

test.each(['', 'a ==', 'a == 1 b', '(a == 1', 'a = 1', 'alert(1)', `a == 'open`, 'a == 1; b', '1x == 2'])('no expression: %s', (text) => {
  expect(() => readExpression(text)).toThrow()
})
