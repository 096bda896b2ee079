import { texts } from '../../kit/texts/language.ts'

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
  filesNotNoted: [
    'The photos are not sent yet.\nThe record is booked, but there is no room on this phone to note its files. Delete something on the phone, and try again.',
    'Фотографии ещё не отправлены.\nЗапись проведена, но на телефоне нет места для отметки о её файлах. Освободите место и повторите.',
  ],
  goOnWithout: ['Go on without them', 'Продолжить без них'],
  syncLater: ['Sync Later', 'Отправить позже'],
  fileRefused: ['The server does not take this file.', 'Сервер не принимает этот файл.'],
  filesMissing: ['Some files are not on this phone any more.', 'Некоторых файлов больше нет на телефоне.'],
  forgetFiles: [
    'They belong to: {}. You may have added them under another name of yours, and sign in with it to send them. Take them off this list?',
    'Они относятся к записи: {}. Возможно, вы добавили их, войдя под другим именем: войдите под ним, чтобы отправить их. Убрать их из списка?',
  ],
  forget: ['Take off', 'Убрать'],
  deleteFile: [
    'Its entry is booked all the same. Delete the file from this phone?',
    'Запись всё равно проведена. Удалить файл с телефона?',
  ],

  // The list
  waitingEntries: ['Waiting entries', 'Ожидают отправки'],
  none: ['No Offline Saved Transactions', 'Нет сохранённых на телефоне записей'],
  notRead: [
    'The phone does not show what waits on it just now. Try again, or close the app and open it anew.',
    'Телефон сейчас не показывает, что на нём ждёт отправки. Повторите попытку или откройте приложение заново.',
  ],
  noneHint: ['What you finish without a network waits here until it has been sent.', 'Здесь ждёт отправки всё, что завершено без сети.'],
  entries: ['Entries on this phone', 'Записей на телефоне'],
  attachments: ['Attachments', 'Вложения'],
  filesElsewhere: ['Their entries were booked in {}: they are sent from there.', 'Их записи проведены в: {}. Файлы отправляются оттуда.'],
  attachmentsHint: ['Their entries are booked, the files are still to be sent.', 'Записи уже проведены, файлы ещё не отправлены.'],
  lastSent: ['Last sent', 'Последняя отправка:'],
  noneSent: ['Nothing sent yet', 'Ещё ничего не отправлено'],
  sendingOf: ['Sending {at} of {of}', 'Отправка: {at} из {of}'],
  send: ['Send now', 'Отправить'],
  sendingNow: ['Sending…', 'Отправка…'],
  sentFrom: ['Entered in {}: it is sent from there.', 'Создано в: {}. Отправляется оттуда.'],
  isOpenHere: ['Open just now: it is sent once it is closed.', 'Сейчас открыто: отправится после закрытия.'],
  isOpenElsewhere: [
    'Open in another tab: it is sent once it is closed there.',
    'Открыто в другой вкладке: отправится, когда его там закроют.',
  ],
  isOfUnknownKind: ["This version of the app can't send entries of this kind.", 'Эта версия приложения не может отправлять такие записи.'],
  isUnknown: [
    'Sent, but it is not known yet whether it is booked: it is sent again.',
    'Отправлено, но пока неизвестно, проведена ли запись: будет отправлено снова.',
  ],
  isOpen: ['It is open already: go back to it, and finish it there.', 'Запись уже открыта: вернитесь к ней и завершите её там.'],
  openElsewhere: [
    'It stands open in another tab: finish it there, or close it. Until then it is not sent.',
    'Запись открыта в другой вкладке: завершите или закройте её там. До этого она не отправляется.',
  ],
  notHere: [
    'It was entered in {}. Go there to open it or to send it.',
    'Запись создана в: {}. Перейдите туда, чтобы открыть или отправить её.',
  ],
  bookedMeanwhile: [
    'It has been sent meanwhile, and is booked as {}. Change the booked record instead.',
    'Запись уже отправлена и проведена: {}. Измените проведённую запись.',
  ],
  deletedMeanwhile: ['It has been deleted in another tab.', 'Запись удалена в другой вкладке.'],
  noChangeInRun: ['Sync in progress, transaction can not be edited.', 'Идёт синхронизация, изменить запись нельзя.'],
  sendFirst: [
    'The server may have this one already. Send it once more, then you can change it.',
    'Возможно, сервер уже получил эту запись. Отправьте её ещё раз, затем её можно изменить.',
  ],
  sendsElsewhere: [
    'Another tab is sending just now. What is left follows by itself.',
    'Сейчас отправляет другая вкладка. Остальное отправится само.',
  ],
  notSent: [
    'Not everything has arrived. What is left stays on this phone: try again a little later.',
    'Отправлено не всё. Оставшееся хранится на телефоне: повторите немного позже.',
  ],
  noNetwork: ['There is no network now. Your entries stay on this phone.', 'Сейчас нет сети. Записи остаются на телефоне.'],
  deleteQuestion: ['Are you sure want to delete this transaction?', 'Удалить эту запись?'],
  mayBeBooked: [
    'The server may have booked it already: then the record stays there.',
    'Возможно, сервер уже провёл её: тогда запись там останется.',
  ],
  delete: ['Delete', 'Удалить'],
  keep: ['Keep', 'Оставить'],
  notDeleted: ['The phone could not delete it. Try again.', 'Телефон не смог удалить запись. Повторите.'],
})
