import { texts } from '../core/language.ts'

/** What the sign-in says. */
export const text = texts({
  // The login screen, and the way to an accepted reply
  login: ['Login', 'Войти'],

  // Applications, sites and the way to the first page
  applications: ['Applications', 'Приложения'],
})
