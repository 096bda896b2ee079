import { texts } from '../core/language.ts'

/** What menus and feeds say. */
export const text = texts({
  // The first page
  welcome: ['Welcome', 'Добро пожаловать'],
  sectionsToCome: [
    'You are signed in. Lists, forms and reports of this application will open from this page.',
    'Вы вошли в систему. Списки, формы и отчёты этого приложения будут открываться с этой страницы.',
  ],

  // Explorer, favourites and options
  explorer: ['Explorer', 'Проводник'],

  // Rows of a feed
  noData: ['No data found.', 'Данные не найдены.'],

  // Selection and actions
  find: ['Find', 'Найти'],
})
