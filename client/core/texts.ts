import { texts } from './language.ts'

/** What the frame of all screens says. */
export const text = texts({
  // Alerts, questions and waiting
  ok: ['OK', 'ОК'],

  // Requests, the network and the position
  loading: ['Loading', 'Загрузка'],
  poorNetwork: ['Poor Network', 'Плохая связь'],
  noConnection: [
    'The connection to the server failed. Please check your server URL and try again.',
    'Ошибка соединения с сервером. Пожалуйста, проверьте свой URL-адрес сервера и попробуйте снова.',
  ],
  dataError: ['A data or application error occurred.', 'Данные или приложение ошибке'],

  // The page frame
  back: ['Back', 'Назад'],
})
