/*
 * Turns a refusal into a sentence for the user: its code picks the text, and what it is about,
 * such as the name of a filter, goes into the gap.
 */
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Refusal, RefusalCode } from '../../../rules/Refusal.ts'

/**
 * The type asks for a text for every code, so a new code without one doesn't compile. Braces mark
 * the gap: promptEmpty about a filter named Open begins with “Open” needs a value. Texts without
 * braces have no place for a name.
 */
const refusals: Readonly<Record<RefusalCode, string>> = {
  noDay: 'This is no date.',
  dayOutside: 'The year must be 1900 or later.',
  monthLength: 'Please enter the year in four digits and the month in two.',
  monthOutside: 'The year must be 1900 or later, the month between 1 and 12.',
  yearLength: 'Please enter the year in four digits.',
  yearOutside: 'The year must be 1900 or later.',
  digitsOnly: 'Please enter digits only.',
  yearsReversed: 'The second year comes before the first.',
  searchMandatory: 'Please fill in what has a star.',
  periodEndsEarly: 'The last day lies before the first. Change one of them.',
  filterUnreadable: 'The conditions of “{}” can’t be read. Leave the filter out.',
  filterFieldGone: '“{}” asks for a field that is gone. Leave the filter out.',
  promptEmpty: '“{}” needs a value that fits its field. Enter one, or leave the filter out.',
  percentAtEnd: '“{}” can’t be looked for at this end, because of its %. Use CONTAINS.',
  tooManyConditions: 'Together these filters have too many conditions. Choose fewer of them.',
  noExpression: 'No Filter Expression Is Created !',
  fullExpression: 'This filter can have no further conditions.',
}

/** Why something can't be searched for so. */
export const inWords = ({ code, about }: Refusal): string => fillIn(refusals[code], about)
