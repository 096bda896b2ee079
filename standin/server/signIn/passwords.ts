/*
 * Lets a user who has forgotten his password set a new one in three steps: a code goes to his
 * phone, the code is confirmed, the password is changed. Between the steps visitor.sentCode and
 * visitor.mayChange hold what has been reached. Somebody with a session may go straight to the
 * last step.
 */
import { writeXml } from '../../../kit/texts/xml.ts'
import type { PasswordToken } from '../../../wire/signIn/forgottenPassword.ts'
import { type Answers, type Asked, done } from '../answers.ts'
import type { User } from '../company.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import { sendCode, takeCode } from './codes.ts'
import { findUser, passwordsOf } from './users.ts'

const { minPasswordLength } = company.company

function forgotPassword({ visitor, values }: Asked): string {
  const user = findUser(values.USER)
  if (!user?.mobile) return errorReply.named('E', 'No mobile number is known of this user. Please ask your administrator.')
  sendCode(visitor, user, 'new password', values.APP_HASH)
  return done
}

function verifyCode({ visitor, values }: Asked): string {
  // The owner is compared first because takeCode uses up a code that matches; a wrong user name
  // leaves it valid.
  const isHis = visitor.sentCode?.user === findUser(values.USER)
  const user = isHis ? takeCode(visitor, 'new password', values.OTP) : undefined
  if (!user) return 'FALSE'
  visitor.mayChange = user
  return writeXml('minPwdLen', String(minPasswordLength))
}

function changePassword({ visitor, values: { USER, NEW_PASSWD = '' } }: Asked): string {
  const user = findUser(USER)
  if (!user || (user !== visitor.mayChange && user !== visitor.session?.user))
    return errorReply.named('E', 'Please confirm with a code that it is you.')
  const used = passwordsOf(visitor, user)
  const objection = used.includes(NEW_PASSWD) ? 'PWD_EXIST' : objectionTo(NEW_PASSWD, user)
  if (objection) return objection
  // passwordsOf puts the company's password in front each time, so it is cut off before storing:
  // of [a, b] and a new c, [b, c] is kept.
  visitor.passwords.set(user.code, [...used.slice(1), NEW_PASSWD])
  delete visitor.mayChange
  return 'UPDATED' satisfies PasswordToken
}

/** What is easily guessed of a user is no password. */
function objectionTo(password: string, { type, name, employee, code }: User): PasswordToken | string | undefined {
  if (password.length < minPasswordLength) return `At least ${minPasswordLength} characters`
  // Parts of one or two letters are left out, since a word like "de" would rule out too many
  // passwords.
  const names = name.split(/\s+/).filter(({ length }) => length > 2)
  const holds = (part: string): boolean => password.toLowerCase().includes(part.toLowerCase())
  if (type === 'E' && [...names, employee].some(holds)) return 'PWD_USES_EMP_DETAILS'
  return [...names, code].some(holds) ? 'PWD_USES_USER_DETAILS' : undefined
}

export const passwords: Answers = {
  'AuthenticateServlet FORGOTPASSWORD': forgotPassword,
  'AuthenticateServlet VERIFY_FORGOTPASSWORD': verifyCode,
  'AuthenticateServlet CHANGE_PASSWD': changePassword,
}
