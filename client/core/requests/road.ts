import { busy } from '../../../kit/popups/busy.ts'
import { type ServletReply, type ServletRequest, send } from '../../../kit/requests/transport.ts'
import type { UploadManner } from '../../../kit/requests/upload.ts'
import { session } from '../session.ts'
import { text } from '../texts.ts'
import { findNetworkProblem, tellNetworkProblem } from './gates.ts'
import { findPositionProblem, needPosition, settlePosition } from './positionGate.ts'
import { askRecord, type RecordStep } from './records.ts'
import { sendFile } from './sendFile.ts'
import { sendPatiently } from './sendPatiently.ts'
import { enterServer, type Sender } from './serverSession.ts'

export interface Way extends UploadManner {
  /** The text of the busy indicator; false for none. */
  busy?: string | false
  /** Pass the network and position gates. */
  gates?: boolean
  /** The step of a transaction that the request stands for: the offline steps on the phone may answer it. */
  record?: RecordStep
  /** Straight to the server, past the offline steps. */
  online?: boolean
  /** Whether the offline steps may answer after all, where the network is too poor. */
  takeOver?(): boolean
  sender?: Sender
  /** Nobody waits for this request: its answer comes at once, not only when the user has read that his session is over. */
  unattended?: boolean
  /** After a while the user needn't wait any longer: then no reply has come. */
  mayGoOn?: boolean
}

/**
 * `aborted`: the caller doesn't want the answer any more. The server may have done the work. `no answer`: a request that had to go before
 * this one has got none.
 */
export type NotSent = { kind: 'not sent'; why: 'poor network' | 'no position' | 'declined' | 'signed out' | 'aborted' | 'no answer' }
type Arrival = { kind: 'reply'; reply: ServletReply; from: 'server' | 'phone' } | NotSent

/** Stands for the server's result when a wizard ends where there is no network: its editor knows what to do then. */
const endedWithoutNetwork =
  '<?xml version="1.0"?><Root><Header><editFlag>null</editFlag></Header><Errors></Errors><Detail1>endTransactionWizard</Detail1></Root>'

/** On the way in there is nothing to do but wait. Outside the company's own network its server often says nothing at all. */
const longestGreeting = 30_000

const carry = (request: ServletRequest, way: Way): Promise<ServletReply> =>
  typeof request.body === 'object' ? sendFile(request, way) : send(request, way.signal, way.sender && longestGreeting)

/** The road of every request: the offline steps on the phone, the gates, the server. The address is made last, with the newest position. */
export async function travel(request: () => ServletRequest, way: Way): Promise<Arrival> {
  const wait = <T>(work: () => Promise<T>): Promise<T> => (way.busy === false ? work() : busy(way.busy ?? text.loading, work))
  const fromPhone = (reply: string): Arrival => ({ kind: 'reply', reply: { status: 200, text: reply }, from: 'phone' })

  const askPhone = async (): Promise<Arrival | undefined> => {
    const recorded = way.record && !session.hostedMode ? await askRecord(way.record) : undefined
    return recorded && (recorded.kind === 'reply' ? fromPhone(recorded.text) : { kind: 'not sent', why: 'declined' })
  }

  const recorded = way.online ? undefined : await askPhone()
  if (recorded) return recorded

  if (way.gates) {
    const poor = await wait(findNetworkProblem)
    const instead = poor === text.poorNetwork && way.takeOver?.() ? await askPhone() : undefined
    if (instead) return instead
    if (poor === text.poorNetwork && way.record?.step === 'finish') return fromPhone(endedWithoutNetwork)
    if (poor) {
      await tellNetworkProblem(poor)
      return { kind: 'not sent', why: 'poor network' }
    }
    const nowhere = await wait(findPositionProblem)
    if (nowhere && !(await settlePosition(nowhere))) return { kind: 'not sent', why: 'no position' }
    if (way.record?.step === 'finish' && !(await needPosition())) return { kind: 'not sent', why: 'no position' }
  }

  const standing = await wait(() => enterServer(way))
  if (standing === 'turned away') return { kind: 'not sent', why: 'signed out' }
  if (standing === 'no answer') return { kind: 'reply', reply: { status: 0, text: '' }, from: 'server' }

  if (way.signal?.aborted) return { kind: 'not sent', why: 'aborted' }
  const reply =
    way.mayGoOn && way.busy !== false
      ? await sendPatiently(request(), way.busy ?? text.loading, way.signal)
      : await wait(() => carry(request(), way))
  return way.signal?.aborted ? { kind: 'not sent', why: 'aborted' } : { kind: 'reply', reply, from: 'server' }
}
