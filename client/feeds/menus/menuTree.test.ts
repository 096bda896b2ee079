/*
 * Checks on one small tree how entries are sorted into folders, how the way up is found and where
 * a path ends. The tests only read the shared tree, so their order doesn't matter.
 */
import { expect, test } from 'vitest'
import { type ExplorerMenuEntry, entryFields } from '../../../wire/menus/explorer.ts'
import { findFolder, folderOf, makeTree, pathTo } from './menuTree.ts'

const entry = (id: string, kind = ''): ExplorerMenuEntry => {
  const blank = Object.fromEntries(entryFields.map((field) => [field, ''])) as Record<keyof ExplorerMenuEntry, string>
  return { ...blank, id, kind }
}
/**
 * "SFA.1.10" stands before "SFA.1.3" on purpose: the order given must survive, not a sorted one.
 */
const tree = makeTree([
  entry('SFA.1.0.0.0.0', 'A'),
  entry('SFA.1.10.0.0.0', 'A'),
  entry('SFA.1.10.2.0.0', 'A'),
  entry('SFA.1.10.2.1.0'),
  entry('SFA.1.3.7.0.0'), // the user may not see the folder "SFA.1.3.0.0.0"
  entry('SFA.2.0.0.0.0'),
])

test('a folder holds what lies in it, in the order of the menu', () => {
  const levels = Object.fromEntries([...tree.levels].map(([folder, entries]) => [folder, entries.map(({ id }) => id)]))
  expect(levels).toEqual({
    '': ['SFA.1.0.0.0.0', 'SFA.2.0.0.0.0'],
    'SFA.1.0.0.0.0': ['SFA.1.10.0.0.0', 'SFA.1.3.7.0.0'],
    'SFA.1.10.0.0.0': ['SFA.1.10.2.0.0'],
    'SFA.1.10.2.0.0': ['SFA.1.10.2.1.0'],
  })
})

test('the way back leads up one folder at a time, to the top', () => {
  expect(pathTo(tree, 'SFA.1.10.2.0.0').map(({ id }) => id)).toEqual(['SFA.1.0.0.0.0', 'SFA.1.10.0.0.0', 'SFA.1.10.2.0.0'])
  expect(folderOf(tree, 'SFA.1.0.0.0.0')).toBe('')
})

// Ids that lead only to the top are passed over, so "FIN.4.0.0.0.0" leaves the folder before it
// standing. "orders" has no levels to climb and ends at the top.
test.each([
  ['SFA.1.10.0.0.0', 'SFA.1.10.0.0.0'],
  ['SFA.1.0.0.0.0~SFA.1.10.0.0.0', 'SFA.1.10.0.0.0'],
  ['SFA.1.10.2.1.0', 'SFA.1.10.2.0.0'],
  ['SFA.1.0.0.0.0~FIN.4.0.0.0.0', 'SFA.1.0.0.0.0'],
  ['', ''],
  ['orders', ''],
])('the path "%s" ends in the folder "%s"', (path, folder) => {
  expect(findFolder(tree, path)).toBe(folder)
})
