import { texts } from '../../../../kit/texts/language.ts'
import { text as room } from '../../texts.ts'

/** For those who turn the pages of a long list. The login form does without these, and is there sooner. */
export const text = {
  ...room,
  ...texts({
    recordsOver: ['Displaying records {}-{} of over {}', 'Записи {}–{}, всего более {}'],
    rowsAtOnce: ['Click here to set no. of rows', 'Сколько строк показывать'],
    showRange: ['Show the range upto:', 'Строк на странице:'],
    previousPage: ['Previous Page', 'Предыдущая страница'],
    nextPage: ['Next Page', 'Следующая страница'],
    previousEntry: ['Previous entry', 'Предыдущая запись'],
    nextEntry: ['Next entry', 'Следующая запись'],
  }),
}
