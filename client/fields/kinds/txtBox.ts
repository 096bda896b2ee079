/*
 * Accepts a field whatever its descriptor says, and leaves the drawing to drawTextBox.
 */
import type { FieldKind } from '../FieldKind.ts'
import { drawTextBox } from './drawTextBox.ts'

export const txtBox: FieldKind = { name: 'txtBox', fits: () => true, draw: drawTextBox }
