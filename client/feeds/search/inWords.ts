import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Refusal } from '../../../rules/Refusal.ts'
import { text } from '../texts.ts'

/** Why something can't be searched for so. */
export const inWords = ({ code, about }: Refusal): string => fillIn(text[code], about)
