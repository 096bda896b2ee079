import type { FieldKind } from './FieldKind.ts'
import { dateBox } from './kinds/dateBox.ts'
import { numTxtBox } from './kinds/numTxtBox.ts'
import { txtBox } from './kinds/txtBox.ts'

/** All ways to show and enter a value. What stands first wins. */
export const kinds: readonly FieldKind[] = [dateBox, numTxtBox, txtBox]
