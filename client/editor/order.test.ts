/*
 * Checks how an order moves on when fields change, buttons are pressed and what runs comes to its
 * end. Each step takes an order and gives back the next, so a case is a chain of steps that starts
 * from the idle order. What is left at the end is written as a short text and compared.
 */
import { expect, test } from 'vitest'
import { change, end, idle, type Order, type Press, press } from './order.ts'

type Step = (order: Order) => Order
const typed = (field: string) => (order: Order) => change(order, field)
const pressed = (event: Press['event']) => (order: Order) => press(order, { event })
/**
 * Both end what runs. They differ in what becomes of a waiting press: it runs after an applied end
 * and is dropped after the other.
 */
const applied: Step = (order) => end(order, true)
const dropped: Step = (order) => end(order, false)

/** "runs | waits": what is under way, then what comes after it. */
const written = ({ running, changes, press: waiting }: Order): string => {
  // With nothing waiting, trim takes the blank after the bar away, which is why some cases expect
  // "price |".
  const now = running && ('change' in running ? running.change : running.press.event)
  return `${now ?? '-'} | ${[...changes, waiting?.event].filter(Boolean).join(' ')}`.trim()
}

const cases: [what: string, steps: Step[], expected: string][] = [
  ['changes run one after another', [typed('qty'), typed('price'), typed('item')], 'qty | price item'],
  ['a field that changes again is sent once more, last', [typed('qty'), typed('price'), typed('item'), typed('price')], 'qty | item price'],
  ['what changes while it is sent is sent again', [typed('qty'), typed('qty')], 'qty | qty'],
  ['the next change begins when the last one has ended, however it did', [typed('qty'), typed('price'), dropped], 'price |'],
  ['a press on an idle editor runs at once', [pressed('next')], 'next |'],
  ['a press waits for all changes', [typed('qty'), typed('price'), pressed('next'), applied], 'price | next'],
  ['and runs after the last', [typed('qty'), pressed('next'), applied], 'next |'],
  ["a change that wasn't applied drops the press", [typed('qty'), typed('price'), pressed('finish'), dropped, applied], '- |'],
  ['a second press is not queued', [typed('qty'), pressed('next'), pressed('finish'), applied, applied], '- |'],
  ['nor is one sent again while it runs', [pressed('finish'), pressed('finish'), applied], '- |'],
  ['a change during a press runs after it', [pressed('add'), typed('qty'), applied], 'qty |'],
  ['a failed press gives the buttons back', [pressed('finish'), dropped, pressed('finish')], 'finish |'],
]

test.each(cases)('%s', (_, steps, expected) => {
  expect(written(steps.reduce((order, step) => step(order), idle))).toBe(expected)
})

test('a press that is not taken leaves the order as it was', () => {
  const order = press(idle, { event: 'finish' })
  // The same object, not just an equal one: by this a caller can tell that the press was not
  // taken.
  expect(press(order, { event: 'finish' })).toBe(order)
})
