import { checkBandwidth as askPlugin } from '../../../bridges/phone/bandwidth.ts'
import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { connectionText, isOnline } from '../../../bridges/phone/network.ts'
import { debug, errorText } from '../../../kit/log.ts'
import { send } from '../../../kit/requests/transport.ts'
import { shared } from '../../../kit/shared.ts'
import { within } from '../../../kit/within.ts'
import { greetingPath } from '../../../wire/signIn/greeting.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { session } from '../session.ts'
import { text } from '../texts.ts'

const longestMeasure = 10_000
/** Some plugins never answer: after one such wait they aren't asked for a while. */
const rest = 300_000
let asksAgain = Number.NEGATIVE_INFINITY

/** A page that opens sends several requests at once: one measure and one message serve them all. */
const measure = shared(async (): Promise<{ answer?: string; problem?: string }> => {
  for (let attempt = 0; attempt < 2 && performance.now() >= asksAgain; attempt++) {
    const asked = performance.now()
    try {
      return { answer: await within(longestMeasure, askPlugin()) }
    } catch (error) {
      debug(`checkBandwidth: ${errorText(error)}`)
      if (session.hostedMode) return { answer: 'Good' }
      if (!hasPhone()) return { problem: `checkBandwidth::Exception in native method [${errorText(error)}]` }
      const now = performance.now()
      if (now - asked >= longestMeasure) asksAgain = now + rest
    }
  }
  // A plugin that keeps failing or silent says nothing about the network, and must not keep the user from his work.
  return { answer: isOnline() ? 'Good' : 'POOR' }
})

export const tellNetworkProblem = shared((problem: string) => ZynAlert.showAlert(problem))

/**
 * The phone's answer on its network, "Good" where a hosted page has no phone. Undefined when the phone can't be asked; the user has been
 * told then.
 */
export async function checkBandwidth(): Promise<string | undefined> {
  const { answer, problem } = await measure()
  if (problem) await tellNetworkProblem(problem)
  return answer
}

/** Why a request had better not be sent now; undefined where the network is good enough. */
export async function findNetworkProblem(): Promise<string | undefined> {
  const { answer, problem } = await measure()
  return answer?.includes('POOR') ? text.poorNetwork : problem
}

const reachable = new Set(['WiFi', 'Cell 2G', 'Cell 3G', 'Cell 4G', 'Ethernet', 'Cell generic'].map((one) => `${one} connection`))
let checkedFirst = false

/** Asks the server for its greeting and tells `answer` whether one came: once after each start, and not in hosted mode. */
export function checkIsNetworkActiveFirst(answer: (reached: boolean) => void): void {
  if (checkedFirst || session.hostedMode) return
  checkedFirst = true
  const [state = '', kind = ''] = connectionText().split(':')
  if (state.trim().toLowerCase() !== 'online' || !reachable.has(kind.trim())) return
  void send({ method: 'GET', url: session.server.hostUrl + greetingPath }).then(({ status }) => {
    // Any other status comes from a server that is there and has troubles of its own.
    if (status === 200 || status === 0) answer(status === 200)
  })
}

/** The next sign-in checks again. */
export function forgetFirstNetworkCheck(): void {
  checkedFirst = false
}
