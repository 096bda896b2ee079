import { texts } from '../../../kit/texts/language.ts'
import { text as workplace } from '../workplace/texts.ts'

/** For the list of stored connections, which also says to which application and site each leads. The login form does without these, and is there sooner. */
export const text = {
  ...workplace,
  ...texts({
    connections: ['Zyn Applications', 'Приложения'],
    addNew: ['Add New', 'Добавить'],
    setting: ['Setting', 'Настройка'],
    noConnections: ['No connections available! Please create new connection..', 'Подключений нет. Создайте новое подключение.'],
    enterPassword: ['Enter the password for {}', 'Введите пароль для {}'],
    passwordChanged: ['Your password has changed. Enter the new one.', 'Ваш пароль изменился. Введите новый.'],
    connectionException: ['Exception in showing popup : {}', 'Подключение не открыто: {}'],
    removeConnection: [
      'Remove {} from this device?\nYou can add it again where there is a network.',
      'Удалить {} с этого устройства?\nДобавить снова можно там, где есть сеть.',
    ],
    entriesStay: [
      'Entries not yet sent: {}. They stay on this device until you sign in again.',
      'Ещё не отправлено: {}. Записи останутся на устройстве до вашего следующего входа.',
    ],
    keep: ['Keep', 'Оставить'],
    connectionNotRemoved: [
      'This device could not remove the connection. Please try again.',
      'Не удалось удалить подключение. Попробуйте ещё раз.',
    ],
  }),
}
