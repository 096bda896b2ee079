import { fillTemplate } from '../../../kit/texts/fillTemplate.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import type { Row } from './recipes.ts'

/** Amounts as people read them; any other value as it is. */
export const readable = (value: string): string => (/^-?\d+\.\d\d$/.test(value) ? writeFigure(Number(value), 2) : value)

/** A text with columns in braces, for people. */
export const fillText = (text: string, row: Row): string => fillTemplate(text, '{x}', (column) => readable(row[column] ?? ''))
