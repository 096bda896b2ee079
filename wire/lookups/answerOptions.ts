import { readEach } from '../../kit/texts/jsonValues.ts'

/** An answer that can be chosen for a question. */
export interface AnswerOption {
  answer: string
  isCorrect: boolean
}

interface Written {
  ANSW_TEXT?: string
  IS_CORRECT_ANSW?: string
}

/** Nothing where the text can't be read. */
export function readAnswerOptions(text: string): AnswerOption[] {
  try {
    return readEach('answers', JSON.parse(text || '[]'), ({ ANSW_TEXT = '', IS_CORRECT_ANSW }: Written) => ({
      answer: String(ANSW_TEXT),
      isCorrect: IS_CORRECT_ANSW === 'Y',
    }))
  } catch {
    return []
  }
}

export const writeAnswerOptions = (options: readonly AnswerOption[]): string =>
  JSON.stringify(options.map(({ answer, isCorrect }): Written => ({ ANSW_TEXT: answer, IS_CORRECT_ANSW: isCorrect ? 'Y' : 'N' })))
