import { texts } from '../core/language.ts'

/** What menus and feeds say. */
export const text = texts({
  // Explorer, favourites and options
  welcome: ['Welcome', 'Добро пожаловать'],
  notInClient: ["This client can't open that page yet.", 'Приложение пока не умеет открывать эту страницу.'],
  path: ['Path', 'Путь'],
  loadingMenu: ['Loading ', 'Загрузка: '],
  menu: [' Menu...', '...'],
  menuFailed: ['The menu could not be loaded.', 'Меню не загружено.'],
  tryAgain: ['Try again', 'Повторить'],
  noEntries: ['No entries yet', 'Пока пусто'],
  noEntriesHint: ['Whoever looks after your access can add some.', 'Добавить их может тот, кто отвечает за ваш доступ.'],
  noFavourites: ['No favourites yet', 'Избранного пока нет'],
  showAll: ['Show all entries', 'Показать всё'],
  needsNetwork: ['Needs a network', 'Нужна сеть'],
  frozen: ['Not available', 'Недоступно'],
  add: ['Add', 'Добавить'],
  adHoc: ['Ad-hoc access', 'Временный доступ'],
  noNetwork: ['No network.', 'Нет сети.'],
  filesHere: ['Attachments still on this phone:', 'Вложения ещё на телефоне:'],
  waitingHere: ['Waiting on this phone:', 'Ждут отправки на телефоне:'],
  waitingElsewhere: ['Waiting for {}:', 'Ждут отправки в {}:'],
  toCorrect: ['To be corrected:', 'Исправить:'],
  ofWaiting: ['of', 'из'],
  notConfigured: ['Configuration is not available', 'Настройки недоступны'],
  treeNotSent: ['Error :: ', 'Ошибка :: '],
  treeException: ['Exception:ZynExpFeedGen:getTree():', 'Меню не прочитано: '],
  entryException: ['The page could not be opened: ', 'Страница не открыта: '],

  // Rows of a feed
  noData: ['No data found.', 'Данные не найдены.'],
  records: ['Records', 'Записей'],
  loadingRows: ['Rows are loading', 'Строки загружаются'],
  loadingFeeds: ['Loading feeds between', 'Загружаются строки'],
  endOfList: ['End of the list', 'Конец списка'],
  notFound: ['Not among the rows that are here.', 'Среди загруженных строк этого нет.'],
  moreRows: ['Load more rows', 'Загрузить ещё строки'],
  rowsNeedNetwork: ['These rows need the network.', 'Для этих строк нужна сеть.'],
  rowsMissing: ['The rows did not arrive.', 'Строки не получены.'],
  noDocumentView: ['Document view is not yet implemented', 'Просмотр документами пока не поддерживается'],
  searchMandatory: [
    'Search parameter is mandatory, Please specify search parameter !',
    'Параметр поиска обязателен. Укажите параметр поиска!',
  ],

  // Selection and actions
  noKey: [
    'The server has sent this row without a key, so nothing can be done with it.',
    'Сервер прислал эту строку без ключа, поэтому действия с ней невозможны.',
  ],
  chosen: ['Chosen: {}', 'Выбрано: {}'],
  clearSelection: ['Clear the selection', 'Снять выделение'],
  moreActions: ['More actions', 'Другие действия'],
  actions: ['Actions', 'Действия'],
  oneRowOnly: ['This works with one record at a time.', 'Это действие выполняется только с одной записью.'],

  // Search: periods
  day: ['Day', 'День'],
  week: ['Week', 'Неделя'],
  month: ['Month', 'Месяц'],
  year: ['Year', 'Год'],
  accountingYear: ['Accounting Year', 'Отчётный год'],
  lastTwoMonths: ['Last 2 Months', 'Последние 2 месяца'],
  noDay: ['Please Check The Date & Re-Enter !', 'Проверьте дату и введите её снова!'],
  dayOutside: [
    'Check The Date!\n Year Should Be Greater Than/Equal TO 1900  & \n Month In 1-31 !',
    'Проверьте дату!\n Год не раньше 1900,\n день от 1 до 31!',
  ],
  monthLength: ['Please Enter Year In 4 Digit Format & Month In 2 Digit Format.', 'Введите год четырьмя цифрами, а месяц двумя.'],
  monthOutside: [
    'Please Check! Year Should Be Greater Than/Equal To 1900 & Month Between 1-12 !',
    'Проверьте: год не раньше 1900, месяц от 1 до 12!',
  ],
  yearLength: ['Please Enter Year In 4 Digit Format', 'Введите год четырьмя цифрами'],
  yearOutside: ['Please Check! Year Should Be Greater Than/Equal To 1900', 'Проверьте: год не раньше 1900'],
  digitsOnly: ['Please Enter Year & Date In Digits( Character(s)/String Not Allowed )', 'Введите год и дату цифрами, без букв'],
})
