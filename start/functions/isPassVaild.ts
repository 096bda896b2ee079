import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { objections, objectionTo } from '../../client/session/credentials/passwordRules.ts'
import { sha256Digest } from '../../kit/texts/digest.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { pageLanguage } from '../../kit/window.ts'
import { page } from '../window.ts'

/** For the screen on which a signed-in user changes his password: whether the client has nothing against it. The user is told what it has. */
export function isPassVaild(current: string, password: string, repeated: string): boolean {
  const objection = findObjection(current, password, repeated)
  if (objection) void ZynAlert.showAlert(objection)
  return !objection
}

function findObjection(current: string, password: string, repeated: string): string | undefined {
  const { currPwd, minPwdLen = '' } = page
  if (![current, sha256Digest(current)].includes(currPwd ?? '')) return 'Old Password is incorrect!'
  const objection = objectionTo(password, repeated, minPwdLen)
  // Where other letters are used, the server alone judges what they are worth.
  if (objection === 'tooSimple' && pageLanguage() !== 'en-US') return undefined
  if (objection) return fillIn(objections[objection], minPwdLen)
  // A middle name "J" would forbid every "j".
  const holds = (word = ''): boolean => word.trim().length > 2 && password.toLowerCase().includes(word.trim().toLowerCase())
  const own = ownWords().find(([word]) => holds(word))
  if (own) return own[1]
  return password === current ? 'New Password and Old Password are same, choose different password' : undefined
}

/** What others know of the user, and what he is told when he makes it his password. */
function ownWords(): [word: string | undefined, objection: string][] {
  const { userType, fname, mname, lname, empCode, userName, userCode } = page
  const name = (which: string): string => `${which} Name cannot be used as password, select another password`
  const code = (whose: string): string => `${whose} code cannot be used in the password`
  if (userType !== 'E')
    return [
      [userName, name('User')],
      [userCode, code('User')],
    ]
  return [
    [fname, name('First')],
    [mname, name('Middle')],
    [lname, name('Last')],
    [empCode, code('Employee')],
  ]
}
