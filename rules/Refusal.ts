/** Why something can't be searched for so. Each program has its own words for the codes. */
export class Refusal {
  constructor(
    readonly code: RefusalCode,
    /** What the words name: a filter, or a value. */
    readonly about = '',
  ) {}
}

export type RefusalCode =
  | 'noDay'
  | 'dayOutside'
  | 'monthLength'
  | 'monthOutside'
  | 'yearLength'
  | 'yearOutside'
  | 'digitsOnly'
  | 'yearsReversed'
  | 'searchMandatory'
  | 'periodEndsEarly'
  | 'filterUnreadable'
  | 'filterFieldGone'
  | 'promptEmpty'
  | 'percentAtEnd'
  | 'tooManyConditions'
  | 'noExpression'
  | 'fullExpression'
