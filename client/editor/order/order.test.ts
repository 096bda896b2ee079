/*
 * Plays sequences of steps through the pure functions of the order and compares what is left at
 * the end. Each step takes an order and returns the next, starting from idle, so a case is just a
 * list of steps and a line of text. That line leaves out moments and lookups, so the moment of a
 * change has a test of its own below, as does the identity of an order that takes no press.
 */
import { expect, test } from 'vitest'
import { change, end, forget, idle, lookedUp, lookUp, type Order, type Press, press } from './order.ts'

type Step = (order: Order) => Order
/**
 * The moment is 0 in all cases, since the written line doesn't show it.
 */
const typed = (field: string) => (order: Order) => change(order, field, 0)
const pressed = (event: Press['event']) => (order: Order) => press(order, { event })
const done: Step = (order) => end(order, 'done')
const refused: Step = (order) => end(order, 'refused')
const unheard: Step = (order) => end(order, 'unheard')

/** "runs | waits | unheard": what is under way, what comes after it, and what the server has yet to hear. */
const written = ({ running, changes, press: waiting, unheard: left }: Order): string => {
  // What runs is either a change, shown by its field, or a press, shown by its event.
  const now = running && ('change' in running ? running.change : running.press.event)
  // The waiting press comes after the changes, as it runs after them; without one, the join leaves
  // a blank at the end that is trimmed off.
  return [now ?? '-', [...changes, waiting?.event].join(' ').trim() || '-', left.join(' ') || '-'].join(' | ')
}

/**
 * Many titles continue the one above, so the order of the cases matters to whoever reads them. In
 * the last case, for example, qty fails while item waits, which leaves both unheard. Typing item
 * again runs it alone; once it is done it leaves the unheard fields, and the remaining qty is sent
 * at once: 'qty | - | -'.
 */
const cases: [what: string, steps: Step[], expected: string][] = [
  ['changes run one after another', [typed('qty'), typed('price'), typed('item')], 'qty | price item | -'],
  [
    'a field that changes again is sent once more, last',
    [typed('qty'), typed('price'), typed('item'), typed('price')],
    'qty | item price | -',
  ],
  ['what changes while it is sent is sent again', [typed('qty'), typed('qty')], 'qty | qty | -'],
  ['the next change begins when the last one has ended, however it did', [typed('qty'), typed('price'), refused], 'price | - | -'],
  ['a press on an idle editor runs at once', [pressed('next')], 'next | - | -'],
  ['a press waits for all changes', [typed('qty'), typed('price'), pressed('next'), done], 'price | next | -'],
  ['and runs after the last', [typed('qty'), pressed('next'), done], 'next | - | -'],
  ["a change that wasn't applied drops the press", [typed('qty'), typed('price'), pressed('finish'), refused, done], '- | - | -'],
  ['and for what typed values bring along', [lookUp, typed('qty'), lookUp, pressed('finish'), lookedUp], '- | qty finish | -'],
  ['which others then build on', [lookUp, typed('qty'), pressed('finish'), lookedUp], 'qty | finish | -'],
  ['a second press is not queued', [typed('qty'), pressed('next'), pressed('finish'), done, done], '- | - | -'],
  ['nor is one sent again while it runs', [pressed('finish'), pressed('finish'), done], '- | - | -'],
  ['a change during a press runs after it', [pressed('add'), typed('qty'), done], 'qty | - | -'],
  ['a failed press gives the buttons back', [pressed('finish'), refused, pressed('finish')], 'finish | - | -'],
  [
    'without a server no change is tried after the first, and no press runs',
    [typed('qty'), typed('item'), pressed('next'), unheard],
    '- | - | qty item',
  ],
  ['what it has not heard is sent before the next form opens', [typed('qty'), unheard, pressed('next'), done], 'next | - | -'],
  [
    'what it fails on again and again keeps nobody, and is sent again with the next step',
    [typed('qty'), pressed('next'), (order) => end(order, 'skipped'), done, pressed('add')],
    'qty | add | -',
  ],
  ['but keeps nobody from another row', [typed('qty'), unheard, pressed('done'), done], '- | - | qty'],
  [
    'but is sent before the taxes are left to which it belongs',
    [typed('Detail-1.1.tax_perc'), unheard, pressed('done')],
    'Detail-1.1.tax_perc | done | -',
  ],
  ['whoever cancels waits for nothing', [typed('qty'), typed('item'), pressed('cancel'), done], 'qty | item | -'],
  [
    'and what he has given up has no consequences',
    [typed('1.qty'), typed('2.qty'), pressed('delete'), (order) => forget(order, '1.'), done],
    '2.qty | - | -',
  ],
  [
    'but what it had before is still to be heard',
    [
      typed('1.qty'),
      unheard,
      typed('1.item'),
      pressed('cancel'),
      (order) => forget(order, '1.', { ...idle, unheard: ['1.qty', '2.qty'] }),
      done,
    ],
    '- | - | 1.qty',
  ],
  ['and is sent as soon as another change gets through', [typed('qty'), typed('item'), unheard, typed('item'), done], 'qty | - | -'],
]

test.each(cases)('%s', (_, steps, expected) => {
  // The steps are folded from the left, each getting the order that the one before it returned.
  expect(written(steps.reduce((order, step) => step(order), idle))).toBe(expected)
})

test('a change that is still to be heard after a cancel was made when its user made it', () => {
  const before = unheard(change(idle, '1.item', 1))
  // The same field now carries moment 3. Forgetting the row has to bring back moment 1 along with
  // the unheard key, or the older value would go out as if it had been entered later.
  const changed = unheard(change(before, '1.item', 3))
  expect(forget(changed, '1.', before)).toEqual(before)
})

test('a press that is not taken leaves the order as it was', () => {
  const order = press(idle, { event: 'finish' })
  // toBe asks for the very same object, not an equal copy: that identity is how a press that
  // wasn't taken can be told from one that was.
  expect(press(order, { event: 'finish' })).toBe(order)
})
