/*
 * Checks that writing one member of a kept object leaves its other members in place, and that a
 * missing object reads as an empty string.
 */
import { expect, test } from 'vitest'
import { StorageFieldService } from './StorageFieldService.ts'

test('a member of a kept object changes alone', () => {
  localStorage.clear()
  expect(StorageFieldService.getItem('timeline~open')).toBe('')
  StorageFieldService.setItem('timeline~open', true)
  StorageFieldService.setItem('timeline~day', 5)
  expect([StorageFieldService.getItem('timeline~open'), localStorage.timeline]).toEqual([true, '{"open":true,"day":5}'])
})
