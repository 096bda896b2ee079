import { texts } from '../core/language.ts'

/** What documents, comments and groups say. */
export const text = texts({
  attachments: ['Attachments', 'Вложения'],
  add: ['Add', 'Добавить'],
  addAttachment: ['Add new attachment.', 'Добавить новое вложение.'],
  deleting: ['Deleting', 'Удаление'],
  notDeleted: ['Fail to delete attachment.', 'Не удалось удалить вложение.'],
  notRemoved: ['Fail to remove attachment : ', 'Не удалось удалить вложение: '],
  noRights: ['Insufficient Privileges : No rigths to delete attachment.', 'Недостаточно прав, чтобы удалить вложение.'],
  onThisPhone: ['On this phone', 'На этом телефоне'],
  deleted: ['Deleted', 'Удалено'],
  noDocuments: ['Nothing is attached yet.', 'Вложений пока нет.'],
  fileType: ['File Type', 'Тип файла'],
  documentType: ['Document Type', 'Тип документа'],
  date: ['Date', 'Дата'],
  author: ['Author', 'Автор'],
  sortBy: ['Sort by', 'Сортировать по'],
  ascending: ['Ascending', 'По возрастанию'],
  descending: ['Descending', 'По убыванию'],
  close: ['Close', 'Закрыть'],
  comments: ['Comments', 'Комментарии'],
})
