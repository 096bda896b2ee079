/*
 * Recognises question fields by their format and works on their answers as one text, which is
 * parsed for tidying and checking.
 */
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { readAnswerOptions, writeAnswerOptions } from '../../../wire/lookups/answerOptions.ts'
import type { Descriptor } from '../Descriptor.ts'
import { text } from '../texts.ts'

/**
 * "[answers]" and "[answers,0]" match too, but only "[answers,1]" takes several correct ones.
 */
const answersFormat = /^\[answers(?:,(\d))?\]$/

export const isAnswers = ({ format }: Pick<Descriptor, 'format'>): boolean => answersFormat.test(format)
/** Whether several answers may be correct. */
export const takesManyAnswers = ({ format }: Pick<Descriptor, 'format'>): boolean => answersFormat.exec(format)?.[1] === '1'

/** Rows that nobody has filled in are no answers. */
export function tidyAnswers(value: string): string {
  const options = readAnswerOptions(value).filter(({ answer }) => answer.trim())
  // With no answer left the text is empty, which is how `checkField` sees an unanswered question.
  return options.length ? writeAnswerOptions(options) : ''
}

export function checkAnswers({ length }: Pick<Descriptor, 'length'>, value: string): string {
  // The limit counts the whole written text, not each answer; a length of 0 sets none.
  if (length && value.length > length) return fillIn(text.tooLong, length)
  // A blank row marked as correct doesn't count.
  return readAnswerOptions(value).some(({ answer, isCorrect }) => isCorrect && answer.trim()) ? '' : text.noCorrectAnswer
}
