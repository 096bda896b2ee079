import { texts } from '../../kit/texts/language.ts'

/** The texts of editors, in sections by topic, so that two people seldom change the same lines. */
export const text = texts({
  // Opening and showing
  notDrawn: ['This form could not be shown.', 'Не удалось показать эту форму.'],

  // Changes of fields, and presses that wait
  waiting: ['Waiting for {} activity to get complete', 'Подождите, заканчивается предыдущее действие'],
  copy: [
    "The server can't be reached. This is the record as you last saw it.",
    'Сервер недоступен. Запись показана такой, какой вы видели её в последний раз.',
  ],
  outdated: [
    'The server did not recalculate after your last change. Other values may be old.',
    'Сервер не пересчитал форму после последнего изменения. Другие значения могли устареть.',
  ],
  moveOn: ['Move On', 'Не ждать'],
  notDone: ['This could not be done. Your entry is still here.', 'Не удалось это сделать. Введённые данные остались здесь.'],

  // Forms and their boxes
  noFields: ['Please Re-access Configuration not completed.2', 'Настройка этой формы не завершена. Откройте запись ещё раз.'],
  adding: ['Adding', 'Новая запись'],
  editing: ['Editing', 'Изменение'],
  viewing: ['View', 'Просмотр'],
  page: ['Page', 'Страница'],
  of: ['of', 'из'],

  // Next, add, finish
  notLoaded: ['This record could not be loaded.', 'Не удалось загрузить эту запись.'],
  noNewRow: ['The server gives no new row here.', 'Сервер не даёт здесь новой строки.'],
  unmatched: [
    "What belongs to {} couldn't be looked up.\nThe fields beside it may still say what belongs to the value before.",
    'Не удалось узнать, что относится к {}.\nСоседние поля могут относиться к прежнему значению.',
  ],
  sending: ['Sending...', 'Отправка...'],
  booked: ['Saved. Waiting for the summary...', 'Сохранено. Ожидание сводки...'],
  noTransaction: ['Tran id is not present for the above Transaction', 'У этой транзакции нет номера'],
  toCorrect: ['To be corrected: {}', 'Исправить: {}'],
  keptOnPhone: ['It is kept on this phone and will be sent.', 'Запись сохранена на этом телефоне и будет отправлена.'],
  notSent: [
    'Nothing was sent: the network is too poor. Your entry is still here.',
    'Ничего не отправлено: слишком слабая сеть. Введённые данные сохранены здесь.',
  ],
  noAnswer: [
    'No answer came, so it is not known whether your entry has arrived. Send it again: it is booked only once.',
    'Ответ не пришёл, поэтому неизвестно, дошли ли данные. Отправьте ещё раз: они будут учтены только один раз.',
  ],
  keptUnanswered: [
    'No answer came, so it is not known whether your entry has arrived. It is kept on this phone and will be sent again: it is booked only once.',
    'Ответ не пришёл, поэтому неизвестно, дошли ли данные. Они сохранены на этом телефоне и будут отправлены снова, но учтены только один раз.',
  ],
  leaveSent: [
    'Leave without an answer?\nYour entry may have arrived. Look for it in the list before you enter it again.',
    'Выйти, не дождавшись ответа?\nДанные могли дойти. Прежде чем вводить их снова, поищите запись в списке.',
  ],
  leave: ['Leave', 'Выйти'],
  stay: ['Stay', 'Остаться'],
  noRecord: ['Data mismatch zero row returned.', 'Данные не совпадают: сервер не вернул ни одной строки.'],

  // The page, and what can be opened
  opening: ['The record is being opened', 'Запись открывается'],

  // Reports
  noCriteria: ['This report asks for nothing: "Ok" prints it.', 'Этому отчёту ничего не нужно: «Ok» печатает его.'],
  noDefaults: ['Exception on default data :', 'Начальные значения не получены:'],
  checking: ['Checking...', 'Проверка...'],
  printing: ['Printing...', 'Печать...'],
  noSiteAccess: ['You have not access for selected site.', 'У вас нет доступа к выбранной площадке.'],
  printAgain: ['This report has been already printed. Would you like to re-print ?', 'Этот отчёт уже печатали. Напечатать ещё раз?'],
  reprint: ['Re-print', 'Напечатать'],
  notAgain: ['Not again', 'Не печатать'],
  noReprint: ['You are not authorised to reprint this report!', 'У вас нет права печатать этот отчёт ещё раз!'],
  wrongReprint: ['Incorrect definition of reprint SQL.', 'Неверно задан запрос для повторной печати.'],
  notPrinted: [
    'Nothing was printed: the server gave an answer that this app does not know. Try again later.',
    'Ничего не напечатано: ответ сервера неизвестен приложению. Попробуйте позже.',
  ],

  // Summary
  completed: ['Transaction Completed #ID', 'Запись сохранена: №'],
  whereKept: ['Until then you find it in the list of what waits.', 'До отправки она остаётся в списке ожидающих записей.'],
  noSummary: ['Everything is saved. There is no summary of it.', 'Всё сохранено. Сводки для этой записи нет.'],
  summaryMissing: ["Everything is saved. Only its summary can't be shown now.", 'Всё сохранено. Только сводку сейчас показать не удалось.'],

  // Rows, further forms, buttons
  Next: ['Next', 'Далее'],
  Previous: ['Previous', 'Назад'],
  Finish: ['Finish', 'Завершить'],
  Add: ['Add', 'Добавить'],
  Done: ['Done', 'Готово'],
  Cancel: ['Cancel', 'Отмена'],
  Save: ['Save', 'Сохранить'],
  Delete: ['Delete', 'Удалить'],
  Deselect: ['Deselect', 'Не выбирать'],
  isMandatory: [
    'Message : {} is mandatory.\nDescription: {} is not filled, this is mandatory to complete transaction.',
    'Форма «{}» обязательна.\nБез неё запись нельзя завершить.',
  ],
  dropParts: [
    'Your changes in this row, and in what belongs to it, will be lost.',
    'Изменения в этой строке и во всём, что к ней относится, будут потеряны.',
  ],
  dropRows: ['Your changes in these rows will be lost.', 'Изменения в этих строках будут потеряны.'],
  notNumeric: ['Please Enter Numeric Value!', 'Введите число!'],
  newRow: ['New entry', 'Новая запись'],
  moreActions: ['More actions', 'Другие действия'],
  filter: ['Which rows are shown', 'Какие строки показаны'],
  All: ['All', 'Все'],
  Selected: ['Selected', 'Выбранные'],
  Unselected: ['Unselected', 'Невыбранные'],
  keptOffers: ['The choice may have changed', 'Выбор мог измениться'],
  chosenCount: ['{} chosen', 'Выбрано: {}'],
  others: ['Others', 'Другие'],
  quantity: ['Quantity', 'Количество'],
  attachments: ['Attachments', 'Вложения'],
  furtherForms: ['Further forms', 'Другие формы'],
  closedForm: ['Takes no entries for this row', 'Для этой строки записи закрыты'],
  noEntries: ["There is no entries done in '{form}' for '{object}'.", 'В форме «{form}» записи «{object}» пока ничего нет.'],
  addFirst: ["Add a new '{form}'.", 'Добавьте первую строку.'],
  noTaxes: ["There is no entries done in Tax Calculation for '{object}'.", 'Налоги для «{object}» ещё не рассчитаны.'],

  // Rows in a spreadsheet, and back
  copyRows: ['Copy', 'Копировать'],
  clickTo: ['Click to,', 'Нажмите, чтобы'],
  copyHint: [
    'Copy the content of the screen to clipboard, You can paste the data in external software and modify it. To press Ctrl + V to paste data from clipboard to this screen.',
    'скопировать содержимое экрана в буфер обмена. Данные можно вставить в другую программу и изменить. Ctrl + V вставит их обратно.',
  ],
  note: ['Note:', 'Внимание:'],
  pasteNote: ['Paste of data would happen subject to validity.', 'вставляются только допустимые данные.'],
  copied: ['Copied.', 'Скопировано.'],
  notCopied: ['This browser does not let the app copy.', 'Браузер не разрешает копирование.'],
  rowId: ['Row', 'Строка'],
  notPasted: ["Nothing was pasted: this doesn't fit the form.", 'Ничего не вставлено: данные не подходят к форме.'],
  noCaptions: ['The first line must be the captions, as they were copied.', 'Первой строкой должны быть скопированные заголовки.'],
  noSuchColumn: ['There is no column "{}".', 'Нет столбца «{}».'],
  noSuchRow: ['There is no row {}.', 'Нет строки {}.'],
  oneRowOnly: ['This form has one row only.', 'В этой форме только одна строка.'],
  lineNumber: ['Line {}', 'Строка {}'],

  // What hangs on a row
  unreadableFilter: ["These rows can't be shown: their filter can't be read.", 'Эти строки показать нельзя: их фильтр не читается.'],
  additionalInfo: ['Additional details', 'Дополнительные сведения'],

  // Taxes of a row
  taxCalculation: ['Tax Calculation', 'Расчёт налогов'],
  recalculate: ['Recalculate at every change', 'Пересчитывать при каждом изменении'],
  recalculateNow: ['Recalculate now', 'Пересчитать сейчас'],

  // Scanning
  scanOrType: ['Scan or type', 'Сканируйте или введите'],
  scanOrSkip: ['Scan, type or skip', 'Сканируйте, введите или пропустите'],
  useCamera: ['Scan with the camera', 'Сканировать камерой'],
  step: ['Step {} of {}', 'Шаг {} из {}'],
  stepsDone: ['Steps done', 'Пройденные шаги'],
  unknownCode: ['This code is unknown. Scan it again, or type the number.', 'Неизвестный код. Сканируйте ещё раз или введите номер.'],
  tapOne: ['Tap the one that is meant', 'Выберите нужную строку'],
  allScanned: ['All scanned', 'Всё отсканировано'],
  weighing: ['Weighing in Progress...', 'Взвешивание...'],
  scanOn: ['Go on', 'Дальше'],
  stillWeighing: ['The scales are still weighing.\nGo on without a weight?', 'Весы ещё взвешивают.\nПродолжить без веса?'],
  keepWeighing: ['Wait', 'Подождать'],
  serverDown: ['Server is down!', 'Сервер не отвечает!'],
  scanAgain: ['Scan again', 'Сканировать заново'],
  yes: ['Yes', 'Да'],
  no: ['No', 'Нет'],

  // Approval: the list of what waits
  noWorkflow: ['No  workflow', 'Нет процессов на согласовании'],
  toSign: ['to sign', 'на подпись'],
  workflows: ['workflows', 'процессы'],
  refresh: ['Refresh', 'Обновить'],
  keptInbox: ['No network. This is the list as it last came.', 'Нет сети. Показан последний полученный список.'],
  notWaiting: ["{} doesn't wait for your signature any more.", '{} больше не ждёт вашей подписи.'],
  filterInbox: ['Filter Inbox', 'Отбор процессов'],
  filterInUse: ['Filter, {} in use', 'Отбор, выбрано: {}'],
  Edit: ['Edit', 'Изменить'],
  selectAll: ['Select All', 'Выбрать все'],
  ok: ['Ok', 'Ок'],
  pending: ['Pending', 'в ожидании'],

  // Approval: signing
  approval: ['Approval', 'Согласование'],
  workflowDetail: ['WorkFlow Detail', 'Подробности процесса'],
  approve: ['Approve', 'Утвердить'],
  reject: ['Reject', 'Отклонить'],
  acknowledge: ['Acknowledge', 'Ознакомлен'],
  noted: ['Noted', 'Учтено'],
  rejectOne: ['Reject {}', 'Отклонить {}'],
  reason: ['Reason', 'Причина'],
  remarks: ['Remarks', 'Примечания'],
  enterRemarks: ['Please Enter Remarks', 'Введите примечание'],
  signingNeedsNetwork: [
    'Signing needs a network. Connect and try again: what you have entered is still here.',
    'Для подписи нужна сеть. Подключитесь и попробуйте снова: введённое осталось здесь.',
  ],
  approvedNext: [
    'Workflow {} Approved Successfully.\n Would you like to review next workflow ?',
    'Процесс «{}» утверждён.\nПерейти к следующему?',
  ],
  reviewNext: ['Review next', 'Следующий'],
  notNow: ['Not now', 'Не сейчас'],
  transactionRejected: ['Transaction {} Rejected', 'Транзакция {} отклонена'],
  transactionAcknowledged: ['Transaction {} Acknowledged', 'Ознакомление с транзакцией {} отмечено'],
  requestException: [' Request Exception ', 'Не удалось отправить запрос: '],
  notApproved: ['Workflow error, {} could not be approved.', 'Ошибка процесса: не удалось утвердить {}.'],
  notRejected: ['Workflow error, {} could not be rejected.', 'Ошибка процесса: не удалось отклонить {}.'],
  notAcknowledged: ['Workflow error, {} could not be acknowledged.', 'Ошибка процесса: не удалось отметить ознакомление с {}.'],
  signatureUnclear: [
    'No answer came, so it is not known whether {} is signed. The list is asked for anew: what is still there is not signed yet.',
    'Ответ не пришёл, поэтому неизвестно, подписана ли запись {}. Список будет запрошен заново: то, что в нём осталось, ещё не подписано.',
  ],
  notKnownYet: ['Not known yet if signed', 'Подпись под вопросом'],
  sectionEmpty: ['There is nothing to tell.', 'Здесь ничего нет.'],
  sectionMissing: ["This part can't be shown now.", 'Эту часть сейчас показать не удалось.'],
})
