import { expect, test } from 'vitest'
import type { Exchange } from '../../../wire/exchange.ts'
import { writeRequest } from './writeRequest.ts'

const text = (length: number): string => 'x'.repeat(length)

test.each<[Exchange<number, void>['body'], number, { url: number; body: number }]>([
  [undefined, 5000, { url: 5000, body: 0 }],
  ['form', 5, { url: 0, body: 5 }],
  ['where long', 5, { url: 5, body: 0 }],
  ['where long', 5000, { url: 0, body: 5000 }],
  ['both', 5, { url: 5, body: 5 }],
  ['both', 5000, { url: 0, body: 5000 }],
])('parameters that travel %s, of %i signs', (body, length, places) => {
  const exchange: Exchange<number, void> = {
    needs: 'answer',
    method: 'GET',
    path: '/a',
    body,
    parameters: (length) => ({ q: text(length) }),
    read: () => {},
  }
  const { url, body: sent } = writeRequest(exchange, length, {} as never, (path) => path)
  const inside = (part: unknown): number => (String(part ?? '').match(/x/g) ?? []).length
  expect({ url: inside(url), body: inside(sent) }).toEqual(places)
})
