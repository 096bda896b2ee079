/*
 * Shows the value as rows of options and passes their edits to the entry, either as typing or as a
 * finished choice.
 */
import { readAnswerOptions } from '../../../wire/lookups/answerOptions.ts'
import type { FieldKind } from '../FieldKind.ts'
import { isAnswers, tidyAnswers } from '../values/answersText.ts'
import { addOptionRows } from '../widgets/ZynOptionListPanel.ts'

/** What can be answered to a question, and which of the answers are correct. */
export const answers: FieldKind = {
  name: 'answers',
  fits: isAnswers,
  draw: (field, state, entry) =>
    addOptionRows(field, state.value, {
      isLocked: entry.isLocked(state),
      type: (value) => entry.type(value),
      choose: (value) => entry.choose(value),
    }),
  tidy: tidyAnswers,
  // With "No" as the correct one of two answers this reads "Yes, No ✓".
  words: (value) =>
    readAnswerOptions(value)
      .map(({ answer, isCorrect }) => (isCorrect ? `${answer} ✓` : answer))
      .join(', '),
}
