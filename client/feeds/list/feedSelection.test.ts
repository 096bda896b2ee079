/*
 * Plays written gestures against the selection functions, each step getting the selection that the
 * one before returned, and compares the outcome as one string.
 */
import { expect, test } from 'vitest'
import type { FeedRow } from './Feed.ts'
import { nothingSelected, onFeedRowTap, onLongPress, type Selection } from './feedSelection.ts'

/**
 * A new object for each gesture: two taps on B give rows that are equal by key, not by identity.
 */
const row = (key: string): FeedRow => ({ key, keyNames: 'id:', data: {}, searchText: '', value: () => '' })

test.each([
  ['a tap leaves only that row', 'tap A, tap B, tap B', 'B'],
  ['a long press begins with the pressed row, and taps add and take away', 'press A, tap B, tap C, tap A', 'several B C'],
  ['a row that was chosen before the long press stays', 'tap A, press B', 'several A B'],
  ['a long press on the chosen row keeps it', 'tap A, press A', 'several A'],
  ['another long press ends it, and leaves no keys behind', 'press A, tap B, press C', ''],
  ['it ends with the last row', 'press A, tap B, tap A, tap B', ''],
  ['after it a tap chooses one row again', 'press A, tap A, tap B, tap C', 'C'],
])('%s', (_, gestures, expected) => {
  const selection = gestures.split(', ').reduce<Selection>((before, gesture) => {
    const [kind, name = ''] = gesture.split(' ')
    return (kind === 'tap' ? onFeedRowTap : onLongPress)(before, row(name))
  }, nothingSelected)
  // "several" leads the string only in that mode, so '' proves that neither the mode nor a key is
  // left.
  expect([selection.several ? 'several' : [], selection.rows.map(({ key }) => key)].flat(2).join(' ')).toBe(expected)
})
