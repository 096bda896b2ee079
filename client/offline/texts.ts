import { texts } from '../core/language.ts'

/** What is said of work without a network. */
export const text = texts({
  // The record that is being entered (answerStep, MZynOffline, writeOfflineDataToFile)
  notKept: [
    'There is no room on this phone: it is not saved yet. Delete something on the phone, and finish again.',
    'На телефоне нет места: запись ещё не сохранена. Освободите место и завершите ещё раз.',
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

  // Sending (ZynSync, judge)
  sending: ['Synchronising data', 'Синхронизация данных'],
  dataSent: ['Syncing data complete', 'Данные отправлены'],
  sendingAttachment: ['Syncing attachment...', 'Отправка вложения...'],
  serverFailed: ['The server could not process it.', 'Сервер не смог это обработать.'],

  // Attachments (syncAttachment)
  sendingAttachments: ['Synchronising attachments', 'Синхронизация вложений'],
  syncLater: ['Sync Later', 'Отправить позже'],
  fileRefused: ['The server does not take this file.', 'Сервер не принимает этот файл.'],
  deleteFile: [
    'Its entry is booked all the same. Delete the file from this phone?',
    'Запись всё равно проведена. Удалить файл с телефона?',
  ],

  // The list
  waitingEntries: ['Waiting entries', 'Ожидают отправки'],
  none: ['No Offline Saved Transactions', 'Нет сохранённых на телефоне записей'],
  notRead: [
    'The phone does not show what waits on it just now. Try again, or close the client and open it anew.',
    'Телефон сейчас не показывает, что на нём ждёт отправки. Повторите попытку или откройте приложение заново.',
  ],
  noneHint: ['What you finish without a network waits here until it has been sent.', 'Здесь ждёт отправки всё, что завершено без сети.'],
  entries: ['Entries on this phone', 'Записей на телефоне'],
  attachments: ['Attachments', 'Вложения'],
  attachmentsHint: ['Their entries are booked, the files are still to be sent.', 'Записи уже проведены, файлы ещё не отправлены.'],
  lastSent: ['Last sent', 'Последняя отправка:'],
  noneSent: ['Nothing sent yet', 'Ещё ничего не отправлено'],
  sendingOf: ['Sending {at} of {of}', 'Отправка: {at} из {of}'],
  send: ['Send now', 'Отправить'],
  sendingNow: ['Sending…', 'Отправка…'],
  isUnknown: ['Sent, but not answered yet: it is sent again.', 'Отправлено, но ответа ещё нет: будет отправлено снова.'],
  isOpen: ['It is open already: go back to it, and finish it there.', 'Запись уже открыта: вернитесь к ней и завершите её там.'],
  noChangeInRun: ['Sync in progress, transaction can not be edited.', 'Идёт синхронизация, изменить запись нельзя.'],
  sendFirst: [
    'The server may have this one already. Send it once more, then you can change it.',
    'Возможно, сервер уже получил эту запись. Отправьте её ещё раз, затем её можно изменить.',
  ],
  notSent: [
    'Not everything has arrived. It stays on this phone: try again when the network is better.',
    'Отправлено не всё. Записи остались на телефоне: повторите, когда сеть станет лучше.',
  ],
  noNetwork: ['There is no network now. Your entries stay on this phone.', 'Сейчас нет сети. Записи остаются на телефоне.'],
  deleteQuestion: ['Are you sure want to delete this transaction?', 'Удалить эту запись?'],
  delete: ['Delete', 'Удалить'],
  keep: ['Keep', 'Оставить'],
  notDeleted: ['The phone could not delete it. Try again.', 'Телефон не смог удалить запись. Повторите.'],
})
