import { texts } from '../core/language.ts'

/** What documents, comments and groups say. */
export const text = texts({
  attachments: ['Attachments', 'Вложения'],
  comments: ['Comments', 'Комментарии'],
})
