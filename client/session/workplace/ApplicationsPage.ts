/*
 * Brings a signed-in user into an application. launchAllApps takes the list from the server or,
 * offline, from the connections stored on the device, and both ways end in offerChoice, each with
 * its own function for opening. A single application or the usual one opens at once, otherwise a
 * page of tiles asks.
 */
import { logged } from '../../../kit/log.ts'
import { type Application, applications } from '../../../wire/signIn/applications.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { downloadUserImage } from '../../device/files/images.ts'
import { ownConnections, resumeConnection } from '../connections/resumeConnection.ts'
import { insist, tellError } from '../login/insist.ts'
import { signIn } from '../signIn.ts'
import { applicationMark } from './applicationMark.ts'
import { type Choice, ChoicePage } from './ChoicePage.ts'
import { codeAmongTwins } from './codeAmongTwins.ts'
import { defaultApplication } from './defaultApplication.ts'
import { formerWorkplace } from './formerWorkplace.ts'
import { processUserData } from './processUserData.ts'
import { text } from './texts.ts'

type Open = (application: Application, page: WallToWallPanel) => Promise<unknown>

/** After an accepted login: the applications of the user, his site, then the first page. */
export async function launchAllApps(from: WallToWallPanel): Promise<void> {
  // Not awaited, so a slow or missing picture doesn't hold up the way in.
  void logged('MZLogin', 'downloadUserImage', downloadUserImage)
  const choose = signIn.offline ? chooseStored : chooseApplication
  await logged('MZLogin', 'launchAllApps', () => choose(from), tellError(text.applicationsException))
}

async function chooseApplication(from: WallToWallPanel): Promise<void> {
  const found = await insist(findApplications, text.applicationsNotSent)
  // An empty list passes this test, too, and leads to the message that there are no applications.
  // Nothing at all means that there is no list to go on with.
  if (found) await offerChoice(from, found, text.noApplications, ({ code }, page) => processUserData(code, page))
}

/** A server that keeps no lists serves its one application. */
async function findApplications(): Promise<Answer<Application[]>> {
  const { userID, userLevel } = session.user
  const answer = await ask(applications, { user: userID, level: userLevel }, { sender: 'newcomer', busy: text.loadingApplications })
  // Failures other than a refusal go back to insist as they are, since it decides about another
  // attempt.
  if (answer.kind !== 'refused') return answer
  if (answer.errors.length) await ZynAlert.showAlert(answer.message)
  return { kind: 'reply', reply: [{ code: 'SFA', description: '' }], stored: false }
}

/** Without a network there is what the user has opened on this device before. */
async function chooseStored(from: WallToWallPanel): Promise<void> {
  const stored = await ownConnections()
  // The applications themselves are the keys, compared by identity. A copy of one would find no
  // connection, so the same objects must pass through the choice.
  await offerChoice(from, [...stored.keys()], text.networkNeeded, async (application) => resumeConnection(stored.get(application) ?? {}))
}

/** Who has one application only isn't asked. */
async function offerChoice(from: WallToWallPanel, found: Application[], none: string, open: Open): Promise<void> {
  // An empty list takes the second branch, finds no usual application there and falls through to
  // the message.
  const only = found.length === 1 ? found[0] : await findUsual(found)
  if (only) await open(only, from)
  else if (found.length)
    new ChoicePage(
      text.applications,
      from,
      found.map((application) => toChoice(application, codeAmongTwins(application, found), open)),
    ).enter()
  else await ZynAlert.showAlert(none)
}

/** Where the user was, or wants to begin. Who sets up a connection chooses. */
async function findUsual(found: Application[]): Promise<Application | undefined> {
  // Where he was comes first. While a connection is being set up the default isn't looked up, and
  // the resulting false equals no code.
  const usual = formerWorkplace().application || (!signIn.connection && (await defaultApplication(signIn.userId, signIn.serverUrl)))
  return found.find(({ code }) => code === usual)
}

function toChoice(application: Application, twinCode: string, open: Open): Choice {
  const { code, description } = application
  // Without a description the code becomes the title and the detail says what is lacking: SFA with
  // an empty one shows SFA above that text.
  const detail = description ? twinCode : text.noDescription
  return {
    id: `MZLogin_${description || code + detail}`,
    mark: applicationMark(code),
    title: description || code,
    detail,
    choose: (page) => open(application, page),
  }
}
