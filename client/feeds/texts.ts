import { texts } from '../core/language.ts'

/** What explorer, lists and search say. */
export const text = texts({
  // The first page
  signedInAs: ['Signed in as', 'Вы вошли как'],
  sectionsToCome: [
    'Menus, lists and reports of this application will stand here.',
    'Здесь появятся меню, списки и отчёты этого приложения.',
  ],
})
