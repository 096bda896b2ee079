import { texts } from '../core/language.ts'

/** What menus and feeds say. */
export const text = texts({
  // Explorer, favourites and options
  explorer: ['Explorer', 'Проводник'],

  // Rows of a feed
  noData: ['No data found.', 'Данные не найдены.'],

  // Selection and actions
  find: ['Find', 'Найти'],
})
