import { texts } from '../../../kit/texts/language.ts'
import { text as credentials } from '../credentials/texts.ts'

/** What a signed-in user reads of himself, and of his password and PIN. The login form does without these, and is there sooner. */
export const text = {
  ...credentials,
  ...texts({
    signingOut: ['Signing out', 'Выход'],
    signOutNotSent: ['RequestException [{}]', 'Сервер не узнал о выходе [{}]'],
    userInfo: ['User', 'Пользователь'],
    designation: ['Designation', 'Должность'],
    division: ['Division', 'Подразделение'],
    headQuarter: ['Head Quarter', 'Головной офис'],
    dateOfJoin: ['Date of Join', 'Дата приёма'],
    connectedTo: ['Connected to', 'Подключено к'],
    logout: ['Logout', 'Выйти'],
    bluetooth: ['Bluetooth', 'Bluetooth'],
    noDevicesFound: ['No Devices found', 'Устройства не найдены'],
    bluetoothFailed: ['Bluetooth could not be switched. {}', 'Не удалось переключить Bluetooth. {}'],
    profileImage: ['Profile image', 'Фото профиля'],
    myPlaces: ['My Places', 'Мои места'],
    assistant: ['Assistant', 'Помощник'],
    generatePin: ['Generate PIN', 'Создать PIN-код'],
    favourites: ['Favourites', 'Избранное'],
    showAll: ['Show all', 'Показать всё'],
  }),
}
