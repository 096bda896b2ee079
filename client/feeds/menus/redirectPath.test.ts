/*
 * Runs `readRedirectPath` over a table of paths and compares the section and the target within it.
 */
import { expect, test } from 'vitest'
import { readRedirectPath } from './redirectPath.ts'

test.each([
  ['EXP.', { section: 'Explorer', within: { menu: '' } }],
  ['EXP.SFA.1.2.0.0.0', { section: 'Explorer', within: { menu: 'SFA.1.2.0.0.0' } }],
  ['MEN.SFA.1.0.0.0.0~SFA.1.2.0.0.0', { section: 'Explorer', within: { menu: 'SFA.1.0.0.0.0~SFA.1.2.0.0.0' } }],
  ['WOR.inbox/17', { section: 'Workflow', within: { path: 'inbox/17' } }],
  [
    'SOC.north~DOC_IDS~7,9~FILE_NAMES~a.pdf,b.pdf',
    { section: 'Social', within: { group: 'north', documents: '7,9', files: 'a.pdf,b.pdf' } },
  ],
  ['PAG.3', { section: 'Dashboard', within: { page: 3 } }],
  ['SOC.north', { section: 'Social', within: {} }],
  ['exp.SFA.1.2.0.0.0', {}],
])('"%s" leads to %o', (path, target) => {
  // `toEqual` ignores undefined fields: the lower-case "exp." matches no beginning, `section`
  // comes back undefined, and that still equals an empty object.
  expect(readRedirectPath(path)).toEqual(target)
})
