/*
 * Holds the words that the formats show, in English and Russian, and exports them as one object
 * from which callers read by name. A caller with something to fill in passes the entry on to
 * fillIn, as the map of visits does with the numbers of its pins. searchWords hands three of the
 * same entries on under the names that a search box uses.
 */
import { texts } from '../kit/texts/language.ts'

/**
 * Each entry has its words in the order of `locale`: English first, then Russian. The holes "{}"
 * carry no names, so a translation needs as many of them as the English text, and in the same
 * order: the first number of `spot` is the column in one language and "Ряд" in the other. Some
 * entries begin or end with a blank because other text is joined to them; trimming it would run
 * the words together. Numbers for which the grammar differs have an entry of their own, as
 * `onePlaceless` beside `placeless`.
 */
export const text = texts({
  locale: ['en-GB', 'ru'],

  // Switches
  on: ['On', 'Вкл.'],
  off: ['Off', 'Выкл.'],

  // Tags and several values
  tag: ['Tag', 'Метка'],
  newTag: ['New tag', 'Новая метка'],
  kindOf: ['Kind of', 'Вид метки'],
  noKinds: ['The kinds of tags couldn’t be loaded.', 'Виды меток не загрузились.'],
  severalTags: ['Enter comma for multiple values', 'Несколько значений — через запятую'],

  // Medication schedule
  forNext: ['For Next (In Days):', 'На срок (дней):'],
  Morning: ['Morning', 'Утро'],
  Noon: ['Noon', 'День'],
  Evening: ['Evening', 'Вечер'],
  afterMeal: ['After Meal', 'После еды'],
  beforeMeal: ['Before Meal', 'До еды'],
  notes: ['Notes:', 'Примечания:'],

  // Positions and routes
  search: ['Search (Locations)', 'Поиск (места)'],
  noPlace: ['There is no such place.', 'Такого места нет.'],
  noSearch: ['Places can’t be looked for now.', 'Сейчас искать места нельзя.'],
  closer: ['Zoom in', 'Увеличить'],
  farther: ['Zoom out', 'Уменьшить'],
  noMap: ['The map can’t be shown now.', 'Сейчас карту показать нельзя.'],
  noStreets: ['No network. The map comes later.', 'Нет сети. Карта появится позже.'],
  marker: ['The position', 'Местоположение'],
  places: ['{} places', 'Мест: {}'],
  atHeights: [' at {}\u00a0m', ', высота {}\u00a0м'],
  metres: ['{}\u00a0m', '{}\u00a0м'],
  place: ['Place {}', 'Место {}'],
  takeOut: ['Take out {}', 'Убрать: {}'],
  add: ['Add', 'Добавить'],
  onePlace: [
    'A route needs two places. Search the next one, or take this one out.',
    'Маршруту нужны два места. Найдите второе или уберите это.',
  ],
  noResult: ['No results found', 'Ничего не найдено'],
  noHeight: ['Elevation service failed due to: ', 'Высоту узнать не удалось: '],
  notChosen: [
    'No place is chosen yet. Drag the pin there, or look for its name.',
    'Место ещё не выбрано. Перетащите туда метку или найдите место по названию.',
  ],
  noAddress: ['Geocoder failed due to: ', 'Адрес узнать не удалось: '],
  waiting: ['The height of the last place is on its way', 'Узнаём высоту последнего места'],
  done: ['Done', 'Готово'],
  cancel: ['Cancel', 'Отмена'],

  // The way through a warehouse
  wayThrough: ['Way through {} stops', 'Путь, остановок: {}'],
  spot: ['Column {}, row {}.', 'Ряд {}, место {}.'],
  notOnMap: ['Not on the map: ', 'Нет на карте: '],

  // Visits on a map
  visit: ['Visit {}', 'Визит {}'],
  visits: ['Visits {}', 'Визиты {}'],
  placeless: ['{} have no position.', 'Без координат: {}.'],
  onePlaceless: ['1 has no position.', 'Без координат: 1.'],
  lastPlace: ['Last known position', 'Последнее известное место'],
  here: ['You are here', 'Вы здесь'],
  close: ['Close', 'Закрыть'],
  noPositionService: ['Sorry, your browser does not support geolocation services.', 'Ваш браузер не определяет местоположение.'],
})

/** Of the box in which places are looked for. */
export const searchWords = { search: text.search, nothing: text.noPlace, failed: text.noSearch }
