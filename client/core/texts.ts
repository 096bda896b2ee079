import { texts } from '../../kit/texts/language.ts'

/** What the frame of all screens says. */
export const text = texts({
  // Alerts, questions and waiting
  ok: ['OK', 'ОК'],
  cancel: ['CANCEL', 'ОТМЕНА'],
  close: ['Close', 'Закрыть'],
  alert: ['Alert', 'Сообщение'],
  error: ['Error', 'Ошибка'],
  prompt: ['Prompt', 'Вопрос'],
  progress: ['Progress, %', 'Выполнено, %'],
  enterFeedback: ['Please enter feedback:', 'Введите отзыв:'],
  submit: ['Submit', 'Отправить'],
  transactionFailed: ['Exception while showing Transaction', 'Не удалось показать запись'],
  confirmFlag: ['Confirmed', 'Подтверждено'],
  cancelFlag: ['Cancelled', 'Отменено'],
  closeFlag: ['Closed', 'Закрыто'],
  inWfFlag: ['In workflow', 'На согласовании'],
  unConfirmedFlag: ['Unconfirmed', 'Не подтверждено'],

  // Requests, the network and the position
  loading: ['Loading', 'Загрузка'],
  poorNetwork: ['Poor Network', 'Плохая связь'],
  noConnection: [
    'The connection to the server failed. Please check your server URL and try again.',
    'Ошибка соединения с сервером. Пожалуйста, проверьте свой URL-адрес сервера и попробуйте снова.',
  ],
  noAnswer: ['No answer came. Please try again.', 'Ответа нет. Попробуйте ещё раз.'],
  needsNetwork: ['This needs a network. Please connect and try again.', 'Для этого нужна сеть. Подключитесь и попробуйте снова.'],
  dataError: ['A data or application error occurred.', 'Данные или приложение ошибке'],
  maybeDone: [
    'No answer came: it may have been done all the same. Look before you repeat it.',
    'Ответа нет: возможно, всё уже сделано. Проверьте, прежде чем повторять.',
  ],
  refused: ['The server has refused this.', 'Сервер отказал в этом действии.'],
  returnedException: ['Return Exception Message : ', 'Сообщение об ошибке : '],
  errorMessage: ['Message : ', 'Сообщение : '],
  errorDescription: ['Description : ', 'Описание : '],
  sessionTimeout: ['Session timeout, can not continue.', 'Время сеанса истекло, продолжить нельзя.'],
  noLoginMode: ['No LoginMode set', 'Не задан режим входа'],
  gpsOff: ['Device GPS is OFF - This app requires GPS location. ', 'GPS выключен, а приложению нужно местоположение. '],
  goWithoutPosition: ['Do you want to continue without GPS ?', 'Продолжить без GPS?'],
  turnOnGps: ['Please turn ON GPS and Try Again.', 'Включите GPS и попробуйте снова.'],
  positionUnknown: ['An unknown error occurred.', 'Произошла неизвестная ошибка.'],
  positionDenied: ['User denied the request for Geolocation.', 'Доступ к местоположению запрещён.'],
  positionUnavailable: ['Location information is unavailable.', 'Сведения о местоположении недоступны.'],
  positionLate: ['The request to get user location timed out.', 'Местоположение не удалось определить вовремя.'],
  positionMisconfigured: ['Application Error : GPS Configuration', 'Ошибка приложения : настройка GPS'],
  findingPosition: ['Waiting for the position of this phone...', 'Определяется местоположение телефона...'],
  noPosition: [
    'Unable to get geo location, check location setting of the phone and enable High accuracy assisted GPS mode. Would you like to retry to get geo location?',
    'Не удалось определить местоположение. Проверьте настройки телефона и включите высокую точность GPS. Повторить попытку?',
  ],
  retry: ['Retry', 'Повторить'],
  sendWithoutPosition: ['Send anyway', 'Всё равно отправить'],
  positionUnreadable: ['Exception while parsing GeoPos:', 'Местоположение не прочитано: '],

  // Times, as they are read: what is sent has a format of its own
  yesterday: ['Yesterday', 'Вчера'],
  timeOfDay: ['hh:mm a', 'HH:mm'],
  timeWithSeconds: ['hh:mm:ss a', 'HH:mm:ss'],

  // The sections of the client
  favourite: ['Favourite', 'Избранное'],
  workflow: ['Workflow', 'Процессы'],
  dashboard: ['Dashboard', 'Показатели'],
  explorer: ['Explorer', 'Проводник'],
  social: ['Social', 'Общение'],
  sections: ['Sections', 'Разделы'],
  sectionFailed: ['Excepetion :ZynOptions: enter() ', 'Раздел не открыт: '],

  // The page frame
  search: ['Search', 'Поиск'],
  endSearch: ['End the search', 'Закончить поиск'],
  back: ['Back', 'Назад'],
  home: ['Home', 'Домой'],
  abort: ['Abort', 'Прервать'],
  abortQuestion: [
    'Are you sure? You will loose the changes you have made in this entry.',
    'Вы уверены? Изменения, сделанные в этой записи, будут потеряны.',
  ],
  dropChanges: ['Drop changes', 'Не сохранять'],
  user: ['Your details', 'Ваши данные'],
  keepEditing: ['Keep editing', 'Продолжить ввод'],
  menu: ['Menu', 'Меню'],
  notLoaded: [
    'This page can not be opened now. Try again where there is a network.',
    'Эту страницу сейчас не открыть. Повторите там, где есть сеть.',
  ],
  newBuild: [
    'There is a new version of this app\nThis page can no longer load all of the old one. Finish first what you are entering: the new one begins without it.',
    'Вышла новая версия\nПрежняя версия здесь уже не загружается целиком. Сначала завершите начатый ввод: при загрузке новой он пропадёт.',
  ],
  loadNow: ['Load it now', 'Загрузить'],
  notNow: ['Not now', 'Не сейчас'],
  tryAgain: ['Try again', 'Повторить'],
  listOnItsWay: ['The list is on its way', 'Список загружается'],
  noData: ['No Data', 'Нет данных'],
  records: ['Displaying records {}-{} of {}', 'Записи {}–{} из {}'],
  apply: ['Apply', 'Применить'],
  nothingOpen: ['Nothing is open yet', 'Пока ничего не открыто'],
  chooseInMenu: ['Choose in the menu what you want to work on.', 'Выберите в меню, с чем вы хотите работать.'],
})
