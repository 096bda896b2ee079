import { texts } from '../../kit/texts/language.ts'

/** What is said in fields: their labels for the ear, their buttons, and what is wrong with a value. */
export const text = texts({
  // Boxes around fields
  expand: ['Expand', 'Развернуть'],
  collapse: ['Collapse', 'Свернуть'],
  expandAll: ['Expand All', 'Развернуть все'],
  collapseAll: ['Collapse All', 'Свернуть все'],

  // Fields and their checks
  yes: ['Yes', 'Да'],
  no: ['No', 'Нет'],
  isEmpty: ['Please fill this in', 'Заполните это поле'],
  noNumber: ['Please enter a number', 'Введите число'],
  noDecimals: ['Whole numbers only', 'Только целые числа'],
  noSign: ['No "{}" here', 'Без знака «{}»'],
  noMinus: ['No minus here', 'Без минуса'],
  needsNetwork: ['Needs a network', 'Нужна сеть'],
  oneDecimal: ['At most 1 decimal', 'Не больше одного знака после запятой'],
  mostDecimals: ['At most {} decimals', 'Знаков после запятой не больше {}'],
  oneDigit: ['At most 1 digit', 'Не больше одной цифры'],
  mostDigits: ['At most {} digits', 'Цифр не больше {}'],
  noDate: ['Please enter a date like {}', 'Введите дату в виде {}'],
  noTime: ['Please enter a time like {}', 'Введите время в виде {}'],
  tooMuch: ['Percentage can not be greater than 100', 'Процент не может быть больше 100'],
  chooseDate: ['Choose from the calendar', 'Выбрать в календаре'],
  chooseTime: ['Choose the time', 'Выбрать время'],
  noPhone: ['Please Enter Mobile Number.', 'Введите номер телефона.'],
  noMail: ['Please Enter Valid Mail Id.', 'Введите правильный адрес эл. почты.'],
  call: ['Call', 'Позвонить'],
  write: ['Write a mail', 'Написать письмо'],
  visit: ['Open the page', 'Открыть страницу'],
  scan: ['Scan', 'Сканировать'],
  addValue: ['Add', 'Добавить'],
  takeOut: ['Remove', 'Убрать'],
  finEntity: ['All sites of a financial entity', 'Все площадки юридического лица'],
  allSites: ['All sites', 'Все площадки'],
  someSites: ['Sites', 'Площадки'],
  facility: ['All sites of a facility', 'Все площадки предприятия'],
  siteRange: ['Sites from – to', 'Площадки от – до'],
  from: ['From', 'От'],
  to: ['To', 'До'],
  chooseFile: ['Choose a document', 'Выбрать документ'],
  uploading: ['Sending the document', 'Отправка документа'],
  noFile: ['This file is not recognised. Please upload a valid file.', 'Файл не распознан. Выберите другой файл.'],
  endsEarly: ['The last day lies before the first', 'Последний день раньше первого'],
  answer: ['Answer', 'Ответ'],
  isCorrect: ['Correct', 'Правильный'],
  noCorrectAnswer: ['Please select atleast one correct answer', 'Отметьте хотя бы один правильный ответ'],
  tooLong: ['Length should be less than {}', 'Не больше знаков: {}'],

  // Fields with a lookup
  suggestions: ['Suggestions', 'Подсказки'],
  chooseValue: ['Choose from the list', 'Выбрать из списка'],
  notInList: ['Not in the list: choose a value from it', 'Нет в списке: выберите значение из него'],

  // Buttons
  Add: ['Add', 'Добавить'],
  Done: ['Done', 'Готово'],
  Cancel: ['Cancel', 'Отмена'],
  more: ['More', 'Больше'],
  less: ['Less', 'Меньше'],
})
