import { endingWith } from '../../../kit/endingWith.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { type ServletReply, type ServletRequest, send } from '../../../kit/requests/transport.ts'
import type { UploadManner } from '../../../kit/requests/upload.ts'
import { unlessEnded } from '../../../kit/within.ts'
import { session } from '../session.ts'
import { text } from '../texts.ts'
import { findNetworkProblem, tellNetworkProblem } from './gates.ts'
import { findPositionProblem, needPosition, settlePosition } from './positionGate.ts'
import { askRecord, type RecordStep } from './records.ts'
import { sendFile } from './sendFile.ts'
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
}

/**
 * The caller doesn't want the answer any more: `aborted` where the request has left, so that the server may have done the work; `dropped`
 * where it hasn't.
 */
export type NotSent = { kind: 'not sent'; why: 'poor network' | 'no position' | 'declined' | 'signed out' | 'aborted' | 'dropped' }
type Arrival = { kind: 'reply'; reply: ServletReply; from: 'server' | 'phone' } | NotSent

/** Stands for the server's result when a wizard ends where there is no network: its editor knows what to do then. */
const endedWithoutNetwork =
  '<?xml version="1.0"?><Root><Header><editFlag>null</editFlag></Header><Errors></Errors><Detail1>endTransactionWizard</Detail1></Root>'

/** On the way in there is nothing to do but wait. Outside the company's own network its server often says nothing at all. */
const longestGreeting = 30_000

const carry = (request: ServletRequest, { sender, moved }: Way, signal: AbortSignal): Promise<ServletReply> =>
  typeof request.body === 'object' ? sendFile(request, { signal, moved }) : send(request, signal, sender && longestGreeting)

const fromPhone = (reply: string): Arrival => ({ kind: 'reply', reply: { status: 200, text: reply }, from: 'phone' })

async function askPhone({ record }: Way): Promise<Arrival | undefined> {
  const recorded = record && !session.hostedMode ? await askRecord(record) : undefined
  return recorded && (recorded.kind === 'reply' ? fromPhone(recorded.text) : { kind: 'not sent', why: 'declined' })
}

/** The road of every request: the offline steps on the phone, the gates, the server. The address is made last, with the newest position. */
export async function travel(request: () => ServletRequest, way: Way): Promise<Arrival> {
  const end = endingWith(way.signal)
  try {
    return (way.online ? undefined : await askPhone(way)) ?? (await reachServer(request, way, end))
  } finally {
    end.abort()
  }
}

/** `end`: nobody waits for the answer any more. A request that hasn't left by then doesn't leave. */
async function reachServer(request: () => ServletRequest, way: Way, end: AbortController): Promise<Arrival> {
  const wait = <T>(work: () => Promise<T>): Promise<T> =>
    way.busy === false ? work() : busy(way.busy ?? text.loading, work, way.sender ? undefined : end)
  /** Other requests wait for the same. */
  const pass = <T>(gate: () => Promise<T>): Promise<T | undefined> => wait(() => unlessEnded(end.signal, gate()))
  const isFinish = way.record?.step === 'finish'

  if (way.gates) {
    const poor = await pass(findNetworkProblem)
    const instead = poor === text.poorNetwork && way.takeOver?.() ? await askPhone(way) : undefined
    if (instead) return instead
    if (poor === text.poorNetwork && isFinish) return fromPhone(endedWithoutNetwork)
    if (poor) {
      await tellNetworkProblem(poor)
      return { kind: 'not sent', why: 'poor network' }
    }
    const nowhere = await pass(findPositionProblem)
    if (nowhere && !(await settlePosition(nowhere))) return { kind: 'not sent', why: 'no position' }
    if (isFinish && !end.signal.aborted && !(await needPosition())) return { kind: 'not sent', why: 'no position' }
  }

  const standing = await wait(() => enterServer({ ...way, signal: end.signal }))
  if (standing === 'turned away') return { kind: 'not sent', why: 'signed out' }
  const reply = standing === 'known' ? await wait(() => carry(request(), way, end.signal)) : { status: 0, text: '' }
  if (!way.signal?.aborted) return { kind: 'reply', reply: end.signal.aborted ? { ...reply, isGivenUp: true } : reply, from: 'server' }
  return { kind: 'not sent', why: reply.status || reply.hasLeft ? 'aborted' : 'dropped' }
}
