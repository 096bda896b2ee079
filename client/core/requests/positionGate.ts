import { getGPSStatus, showGPSSettings } from '../../../bridges/phone/position.ts'
import { debug, errorText } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { waitFor } from '../../../kit/popups/busy.ts'
import { shared } from '../../../kit/shared.ts'
import { within } from '../../../kit/within.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { onPhone, session } from '../session.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { text } from '../texts.ts'
import { askPosition, getCurrentLocation } from './position.ts'

/** Why there is no position: the phone's GPS is off, or the web view says what went wrong. */
type PositionProblem = 'off' | { reason: string }

const reasons = [text.positionUnknown, text.positionDenied, text.positionUnavailable, text.positionLate]

/** Nothing when the server wants no position, or there is one. */
export const findPositionProblem = shared(async (): Promise<PositionProblem | undefined> => {
  const { position } = session
  position.GEO_POS_OPTION = (await ZynStorage.getItem('GEO_POS_OPTION')) || position.GEO_POS_OPTION
  if (position.GEO_POS_OPTION === '0' || session.hostedMode) return undefined
  const problem = onPhone() ? await findGPSOff() : await findNoLocation()
  if (!problem) position.geoPosStatus = true
  return problem
})

/** A plugin that can't answer keeps nobody from his work. */
async function findGPSOff(): Promise<PositionProblem | undefined> {
  const status = await getGPSStatus().catch(errorText)
  return status.trim().toLowerCase() === 'false' ? 'off' : undefined
}

/** The code for a position that doesn't come in time. */
const late = 3
/** A little longer than browsers look for a position. */
const longestQuestion = 35_000
/** Browsers ask their user first, and say nothing until he answers: who has overlooked that question, or closed it, must get on all the same. */
let isOverlooked = false

async function findNoLocation(): Promise<PositionProblem | undefined> {
  const asked = getCurrentLocation().finally(() => {
    isOverlooked = false
  })
  const goOn = (): number => {
    isOverlooked = true
    return late
  }
  const code = isOverlooked ? late : await within(longestQuestion, asked).catch(goOn)
  if (code === undefined) return undefined
  const reason = reasons[code] ?? text.positionUnknown
  debug(`watchPosition onFailure:${reason}`)
  return { reason }
}

/** Whether the request may go nevertheless. One question serves all requests that wait for its answer. */
export const settlePosition = shared(async (problem: PositionProblem): Promise<boolean> => {
  const option = session.position.GEO_POS_OPTION
  if (option === '1') return goWithout(problem)
  if (option === '2' || option === '3') return demand(problem, option)
  await ZynAlert.showAlert(text.positionMisconfigured)
  return false
})

/** Who has agreed once isn't asked before every request. */
async function goWithout(problem: PositionProblem): Promise<boolean> {
  const { position } = session
  const question = problem === 'off' ? text.gpsOff : problem.reason
  if (!position.geoPosStatus && (await ZynAlert.confirm(`${question}\n${text.goWithoutPosition}`))) {
    position.geoPosStatus = true
    agreed().isWithout = true
  }
  return position.geoPosStatus
}

/** Whether the user has said that his records may go without a position, where the server lets him. */
const agreed = ofUser(() => ({ isWithout: false }))

const longestSearch = 30_000
/** Phones say "0, 0" while they have no satellite in sight. */
export const knowsPosition = (): boolean => !['', '0, 0'].includes(session.position.currentGeoPos)

/** Before a record is booked with the place where its user stands: waits until the phone knows it. False: the record is not to be sent. */
export const needPosition = shared(async (): Promise<boolean> => {
  const { GEO_POS_OPTION: option } = session.position
  const isOptional = option === '1'
  while (option !== '0' && !session.hostedMode && !knowsPosition() && !(isOptional && agreed().isWithout)) {
    await waitFor(text.findingPosition, () => within(longestSearch, askPosition()).catch((error) => debug(errorText(error))))
    if (knowsPosition() || (await ZynAlert.confirm(text.noPosition, text.retry, isOptional ? text.sendWithoutPosition : text.cancel)))
      continue
    if (!isOptional) return false
    agreed().isWithout = true
  }
  return true
})

/** Some plugins don't say that their user has come back. */
const longestVisit = 180_000

/** The phone opens its settings; who turns the GPS on there goes on with what he was doing. */
async function demand(problem: PositionProblem, option: string): Promise<boolean> {
  if (problem === 'off') {
    try {
      await within(longestVisit, showGPSSettings(option))
    } catch (error) {
      await ZynAlert.showAlert(`showGPSSettings::Exception in native method [${errorText(error)}]`)
      return false
    }
    if (!(await findPositionProblem())) return true
  }
  await ZynAlert.showAlert(`${problem === 'off' ? text.positionUnavailable : problem.reason}\n${text.turnOnGps}`)
  return false
}
