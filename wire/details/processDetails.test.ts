import { expect, test } from 'vitest'
import { getProcessActionNode, predefinedRemarks } from './processDetails.ts'

const action = (type: string, ...remarks: string[]): string =>
  `<action><ACTION_TYPE>${type}</ACTION_TYPE>${remarks.map((one) => `<REASON_DET><DESCR>${one}</DESCR></REASON_DET>`).join('')}</action>`

test('the remarks of an action are those of the last of its type; without a process there are none', () => {
  const process = `<Root><PROCESS_DET>${action('R', 'Old')}${action('r', 'Too late', 'Too dear')}${action('A', 'Fine')}</PROCESS_DET></Root>`
  expect(predefinedRemarks(getProcessActionNode('R', process))).toEqual(['Too late', 'Too dear'])
  expect(predefinedRemarks(getProcessActionNode('R', ''))).toEqual([])
})
