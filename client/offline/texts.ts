import { texts } from '../core/language.ts'

/** What is said of work without a network. */
export const text = texts({
  // The record that is being entered (answerStep, MZynOffline, writeOfflineDataToFile)
  notKept: [
    'There is no room on this phone: it is not saved yet. Delete something on the phone, and finish again.',
    'На телефоне нет места: запись ещё не сохранена. Освободите место и завершите ещё раз.',
  ],
  beingSent: [
    'This one is just being sent. It can be changed once the server has answered.',
    'Эта запись отправляется. Её можно будет изменить, когда сервер ответит.',
  ],
  beingEdited: [
    'The report for this date is open already. Finish it there, or choose another date.',
    'Отчёт за эту дату уже открыт. Завершите его там или выберите другую дату.',
  ],
  reportExists: ['Offline DCR exists for this date. Do you want to edit ?', 'За эту дату уже есть отчёт на телефоне. Изменить его?'],
  edit: ['Edit', 'Изменить'],
  scopeFailed: [
    'Scope data download Fail.\nPlease go online to sync scope data.',
    'Данные для выбора не загружены.\nПодключитесь к сети, чтобы получить их.',
  ],
  scopeBroken: [
    'Scope data download Fail.\nPlease go online to sync scope data again.',
    'Данные для выбора не загружены.\nПодключитесь к сети, чтобы получить их ещё раз.',
  ],

  // Sending (ZynSync, settle)
  sending: ['Synchronising data', 'Синхронизация данных'],
  serverFailed: ['The server could not process it.', 'Сервер не смог это обработать.'],

  // Attachments (syncAttachment)
  sendingAttachments: ['Synchronising attachments', 'Синхронизация вложений'],
  syncLater: ['Sync Later', 'Отправить позже'],

  // The list
})
