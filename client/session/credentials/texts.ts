import { texts } from '../../../kit/texts/language.ts'
import { text as room } from '../texts.ts'

/** Who comes back by a PIN or a code, or needs a new password, reads these, too. The login form does without them, and is there sooner. */
export const text = {
  ...room,
  ...texts({
    passwordMayHold: [
      'The new password may hold already: try it when you sign in.',
      'Возможно, новый пароль уже действует: попробуйте войти с ним.',
    ],
    currentPin: ['Current PIN', 'Текущий PIN-код'],
    newPin: ['New PIN', 'Новый PIN-код'],
    confirmPin: ['Confirm PIN', 'Повторите PIN-код'],
    incorrectPin: ['Incorrect PIN.', 'Неверный PIN-код.'],
    pinTooShort: ['Please Enter 4-Digit PIN.', 'Введите PIN-код из четырёх цифр.'],
    pinUsed: ['PIN Already Used.', 'Этот PIN-код уже используется.'],
    pinNotMatched: ['PIN not matched.', 'PIN-коды не совпадают.'],
    pinGenerated: ['New PIN Generated Successfully.', 'Новый PIN-код сохранён.'],
    generateNewPin: ['Generate New PIN', 'Новый PIN-код'],
    reset: ['Reset', 'Сбросить'],
    pinNotKept: [
      'This device can keep no PIN. Please sign in with your password.',
      'Это устройство не может хранить PIN-код. Входите с паролем.',
    ],
    enterPin: ['Enter PIN', 'Введите PIN-код'],
    wrongPin: ['Incorrect PIN', 'Неверный PIN-код'],
    pinIncomplete: ['Please Enter 4-Digit PIN', 'Введите PIN-код из четырёх цифр'],
    forgotPin: ['Forgot PIN?', 'Забыли PIN-код?'],
    forgotPinQuestion: [
      'Remove the PIN?\nSign in once without it. Then you can give yourself a new one.',
      'Удалить PIN-код?\nВойдите один раз без него. Потом вы сможете задать новый.',
    ],
    sendingCode: ['Sending OTP', 'Отправка кода'],
    codeNotRequested: ['RequestException - [{}]', 'Код не запрошен [{}]'],
    passwordCodeSent: [
      'Verification code sent on your registered Mobile no/ Mail Id',
      'Код подтверждения отправлен на ваш номер телефона или адрес почты',
    ],
    verifyingCode: ['Verifying the code', 'Проверка кода'],
    newPassword: ['New Password', 'Новый пароль'],
    confirmPassword: ['Confirm Password', 'Повторите пароль'],
    updatingPassword: ['Updating password', 'Изменение пароля'],
    passwordNamesEmployee: [
      'Employee Name and employee code cannot be used as password, select another password',
      'В пароле не может быть имени или кода сотрудника, выберите другой',
    ],
    passwordNamesUser: [
      'User Name and User ID cannot be used as password, select another password',
      'В пароле не может быть имени или кода пользователя, выберите другой',
    ],
    serverResponse: ['Server response [{}]', 'Ответ сервера [{}]'],
    passwordNotSent: ['Exception in getting response: ZynForgotPassword/requestServer() :{}', 'Пароль не отправлен: {}'],
    mobileNumber: ['Mobile number', 'Номер телефона'],
    mobileNumberHint: ['Enter your registered mobile number', 'Введите зарегистрированный номер телефона'],
    proceed: ['Proceed', 'Продолжить'],
    terms: ['Terms & Conditions', 'Условия использования'],
    sendAgain: ['Would you like to try again ?', 'Повторить попытку?'],
    codeNotSent: ['Fail to send OTP', 'Код не отправлен'],
    codeVerification: ['OTP Verification', 'Проверка кода'],
    verifyAccount: ['Verify User Account', 'Подтвердите учётную запись'],
    enterFiveDigits: ['Enter 5 digit OTP', 'Введите код из пяти цифр'],
    detectingCode: ['Detecting OTP', 'Ожидание кода'],
    noCode: ["Didn't recieve OTP ?", 'Код не пришёл?'],
    resend: ['Resend', 'Отправить снова'],
    codeException: ['Exception while calling onVerifyResponseReceived : {}', 'Ошибка при входе: {}'],
    authenticateFor: ['Authenticate for {}', 'Вход для {}'],
  }),
}
