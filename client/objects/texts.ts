import { texts } from '../../kit/texts/language.ts'

/** What is said of objects, their records, links and actions. */
export const text = texts({
  // Details, forms and lookups of an object
  objectDetails: ['Getting Object Details...', 'Загрузка сведений об объекте...'],
  detailsFailed: ['Error while getting object details: ', 'Сведения об объекте не получены: '],
  popHelp: ['Getting all Pophelp Info...', 'Загрузка справочников...'],
  form: ['Form', 'Форма'],
  of: ['of', 'из'],
  metadataFailed: ['Downloading metadata fail. Would you like to try again ?', 'Описание формы не загружено. Попробовать ещё раз?'],
  notOpened: ['This object could not be opened.', 'Не удалось открыть этот объект.'],
  notAddable: ['You are not authorized user to add transaction.', 'Вам нельзя добавлять записи.'],

  // Pages of objects
  loadingHomePage: ['Loading HomePage...', 'Загрузка страницы...'],
  notYet: ['This app can\'t open "{title}" yet.', 'Приложение пока не умеет открывать «{title}».'],
  unknownType: ['This feature is not yet implemented in mobile edition.', 'Эта функция ещё не реализована в мобильной версии.'],

  // The row below a page's header
  option: ['Option', 'Ещё'],
  find: ['Find', 'Найти'],
  searchProduct: ['Search Product', 'Поиск товара'],
  findInList: ['Find in this list', 'Найти в этом списке'],

  // What can be done with records
  view: ['View', 'Просмотр'],
  noRowSelected: ['No Row Selected', 'Строка не выбрана'],
  networkRequired: [
    'This transaction requires network connection.\nPlease connect and try again.',
    'Для этой операции нужна сеть.\nПодключитесь и попробуйте снова.',
  ],
  goBack: ['Go back', 'Вернуться'],
  yes: ['Yes,', 'Да,'],
  andOthers: ['and others:', 'и другие:'],
  outOfSight: ['Out of sight now: {}', 'Сейчас не видно: {}'],
  actionDone: ['Done.', 'Готово.'],
  doneOf: ['Done:', 'Выполнено:'],
  notTried: ['Not tried:', 'Не выполнялось:'],
  cancel: ['Cancel', 'Отмена'],

  // Lookups
  noDataModel: ['These values are not on this device yet.', 'Этих значений пока нет на устройстве.'],
  search: ['Search', 'Поиск'],
  selectAll: ['Select All', 'Выбрать все'],
  done: ['Done', 'Готово'],
  valuesOnTheirWay: ['The values are on their way', 'Значения загружаются'],
  noValues: ['There is nothing to choose from', 'Выбирать не из чего'],
  notAmongThem: ['Nothing found for "{}"', 'По запросу «{}» ничего не найдено'],
  askAgain: ['Ask the server again', 'Спросить сервер ещё раз'],
  unmatched: [
    "What belongs to this value couldn't be looked up. Please check the other fields.",
    'Не удалось узнать, что относится к этому значению. Проверьте остальные поля.',
  ],
  wider: ['Use the whole window', 'Во всё окно'],

  // Forms that all objects have
  taxes: ['Taxes', 'Налоги'],

  // Rows of a feed form
  noMatch: ['No match found.', 'Совпадений не найдено.'],
})
