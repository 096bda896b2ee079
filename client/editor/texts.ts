import { texts } from '../core/language.ts'

/** What is said in editors. Each section has its own texts, so that two hands seldom meet. */
export const text = texts({
  // Opening and showing
  notDrawn: ['This form could not be shown.', 'Не удалось показать эту форму.'],

  // Changes of fields, and presses that wait

  // Forms and their boxes

  // Fields and their checks

  // Next, add, finish
  notLoaded: ['This record could not be loaded.', 'Не удалось загрузить эту запись.'],
  noRecord: ['Data mismatch zero row returned.', 'Данные не совпадают: сервер не вернул ни одной строки.'],

  // The page, and what can be opened

  // Summary

  // Rows, further forms, buttons
})
