import { texts } from '../../kit/texts/language.ts'

/** What the sign-in says. */
export const text = texts({
  // The login screen, and the way to an accepted reply
  login: ['Login', 'Войти'],
  cancel: ['Cancel', 'Отмена'],
  newApplication: ['New Application', 'Новое приложение'],
  editApplication: ['Edit Application', 'Изменить приложение'],
  credential: ['Credential', 'Учётные данные'],
  userId: ['User Id', 'Пользователь'],
  password: ['Password', 'Пароль'],
  showPassword: ['Show password', 'Показать пароль'],
  hidePassword: ['Hide password', 'Скрыть пароль'],
  server: ['Server', 'Сервер'],
  protocol: ['Protocol', 'Протокол'],
  devicePreference: ['Device Preference', 'Устройство'],
  mobile: ['Mobile', 'Телефон'],
  tablet: ['Tablet', 'Планшет'],
  workOffline: ['Work Offline', 'Работать без сети'],
  savePassword: ['Save Password', 'Сохранить пароль'],
  credentialsMissing: [
    'Invalid user id and/or password. Please enter valid user id and password',
    'Не указан пользователь или пароль. Введите имя пользователя и пароль',
  ],
  serverMissing: ['Please enter valid Server Name', 'Введите имя сервера'],
  authenticatingUser: ['Authenticating user', 'Проверка пользователя'],
  checkServer: ['Please check server credentials or contact Administrator', 'Проверьте данные сервера или обратитесь к администратору'],
  noStoredReply: ['Invalid username or password.', 'Неверное имя пользователя или пароль.'],
  noCacheData: ['No cache data available for user {}', 'На устройстве нет данных пользователя {}'],
  credentialsRejected: ['Please enter valid user and password', 'Введите правильное имя пользователя и пароль'],
  authenticationFailed: ['Authentication failed', 'Вход не выполнен'],
  onlyRegisteredDevice: ['Only registered device is allow to login', 'Вход разрешён только с зарегистрированных устройств'],
  approvalPending: ['This device approval is pending from admin.', 'Устройство ожидает подтверждения администратора.'],
  requestApproval: [
    'This is not a registered device. Admin approval is required to use this request for approval?',
    'Устройство не зарегистрировано. Нужно подтверждение администратора. Отправить запрос?',
  ],
  sendRequest: ['Send request', 'Отправить запрос'],
  codeSent: ['Verification code sent on your registered Mobile No.', 'Код подтверждения отправлен на ваш номер телефона.'],
  verificationCode: ['Verification code', 'Код подтверждения'],
  done: ['Done', 'Готово'],
  enterCode: ['Please enter the OTP', 'Введите код подтверждения'],
  wrongCode: ['You have entered wrong OTP', 'Неверный код подтверждения'],
  offerToSavePassword: ['Do you want to save password ?', 'Сохранить пароль?'],
  savePasswordYes: ['Save', 'Сохранить'],
  savePasswordNo: ["Don't save", 'Не сохранять'],
  loginException: ['Exception in mzlogin {}', 'Ошибка при входе: {}'],

  // Stored connections
  connectionNotKept: [
    'This device has no room to keep the connection. You can work now, but not sign in without a network.',
    'На устройстве нет места для подключения. Работать можно, но войти без сети не получится.',
  ],
  application: ['Application', 'Приложение'],
  remove: ['Remove', 'Удалить'],
  edit: ['Edit', 'Изменить'],

  // His password, and newer versions
  changePassword: ['Change Password', 'Изменить пароль'],
  changePin: ['Change PIN', 'Изменить PIN-код'],
  updateNow: ['Update Now', 'Обновить'],
  ok: ['Ok', 'ОК'],
  later: ['Later', 'Позже'],

  // Coming back by PIN, finger or code, and forgotten passwords
  forgotPassword: ['Forgot password?', 'Забыли пароль?'],
  userIdMissing: ['Please enter valid User ID', 'Введите имя пользователя'],
  serverUrlMissing: ['Please enter valid server URL', 'Введите адрес сервера'],
  change: ['Change', 'Изменить'],
})
