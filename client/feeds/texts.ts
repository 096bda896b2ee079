import { texts } from '../core/language.ts'

/** What menus and feeds say. */
export const text = texts({
  // The first page
  signedInAs: ['Signed in as', 'Вы вошли как'],
  welcome: ['Welcome', 'Добро пожаловать'],
  sectionsToCome: [
    'Menus, lists and reports of this application will stand here.',
    'Здесь появятся меню, списки и отчёты этого приложения.',
  ],

  // Explorer, favourites and options
  explorer: ['Explorer', 'Проводник'],

  // Rows of a feed
  noData: ['No data found.', 'Данные не найдены.'],

  // Selection and actions
  find: ['Find', 'Найти'],
})
