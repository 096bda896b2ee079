/** What can go wrong with a request. */
export const troubles = [
  // Instead of the work: the bare "false", or the instruction's message as the whole answer.
  ...(['refused', 'text'] as const),
  // Instead of the work: an error that is shown, one that stops, one that may be confirmed, an exception without any list.
  ...(['shown error', 'error', 'warning', 'exception'] as const),
  // Instead of the work: the session is over, or not accepted; the data are broken; a page of HTML; a status.
  ...(['session over', 'invalid access', 'data error', 'error page', 'status 404', 'status 500'] as const),
  // The work is done, but a warning stands before what it has given, the answer is empty, comes `ms` later or breaks off; or it is done twice.
  ...(['warned', 'empty', 'late', 'lost answer', 'twice'] as const),
  // Nothing is done, nothing comes.
  'no answer',
] as const
export type Trouble = (typeof troubles)[number]

export interface Fault {
  what: Trouble
  /** Strikes only requests whose path contains this, and only those of this action and object. Push sockets have to be named by their path. */
  path?: string
  action?: string
  /** The code of the object that the request is about. */
  object?: string
  /** How many of them pass unharmed before it strikes. */
  after?: number
  /** How many requests it strikes; one, when left out. */
  times?: number
  ms?: number
  message?: string
}

/** A message to the push sockets of this browser. */
export interface Push {
  room: string
  /** Sent as JSON; a text is sent as it stands. */
  message: unknown
}

/** A post of the user with this code. */
export interface WrittenBy {
  user: string
  group: string
  message: string
}

/** Whom the server has taken for the sender, and where he was. */
export interface SentBy {
  user: string
  application: string
  site: string
}

/** What has arrived from this browser, in its order. */
export interface Arrivals {
  /** One each time that a record was booked: the values of its first form. */
  bookings: { object: string; key: string; row: Record<string, string>; by: SentBy }[]
  uploads: UploadedFile[]
  signatures: SentSignature[]
  /** What phones have told of documents that their users have opened. */
  viewings: Viewing[]
  /** Which colleagues were called to them, and when. */
  meetings: { descr: string; meetingDate: string; metEndTime: string; participant: { ptId: string }[] }[]
}

/** The names are those of the request. A document that was only noted has no log. */
type Viewing = Partial<Record<string, string>>

export interface SentSignature {
  /** The id of its record, and the line where only that was signed. */
  id: string
  line: string
  status: string
  remark: string
  /** The remark that was chosen among those of the process. */
  reason: string
}

export interface UploadedFile {
  document: string
  object: string
  /** Of its record. */
  key: string
  name: string
  /** How often it has come. */
  times: number
  /** The last time. */
  by: SentBy
}

/** Whoever gives the instructions: in a flow `page.request`, in a unit test the page itself. */
interface Sender {
  post(address: string, options: { data: unknown }): Promise<{ ok(): boolean; text(): Promise<string> }>
}

const thisPage: Sender = {
  async post(address, { data }) {
    const answer = await fetch(address, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(data) })
    return { ok: () => answer.ok, text: () => answer.text() }
  },
}

async function tell(what: string, data: unknown, by: Sender): Promise<string> {
  const answer = await by.post(`/vetra/standin/${what}`, { data })
  const says = await answer.text()
  if (!answer.ok()) throw new Error(says)
  return says
}
const instruct = async (what: string, data: unknown, by: Sender): Promise<void> => void (await tell(what, data, by))

/** The next requests of this browser go wrong. Faults for the same request strike together: [late, error] is an error that comes late. */
export const letFail = (faults: Fault | Fault[], by = thisPage): Promise<void> => instruct('faults', [faults].flat(), by)
/** Signs a user in, without his password. */
export const enter = (user: string, by = thisPage): Promise<void> => instruct('enter', { user }, by)
/** Forgets what this browser did: session, devices, faults. */
export const startAfresh = (by = thisPage): Promise<void> => instruct('forget', {}, by)
/** Somebody writes into a group, and this browser's user is told. */
export const writeAs = (post: WrittenBy, by = thisPage): Promise<void> => instruct('writeAs', post, by)
export const push = (message: Push, by = thisPage): Promise<void> => instruct('push', message, by)
/** The sockets of this browser close, as after a lost network. */
export const closeSockets = (by = thisPage): Promise<void> => instruct('closeSockets', {}, by)
/** From now on nobody is pushed the summary of what this browser finishes. */
export const holdSummaries = (by = thisPage): Promise<void> => instruct('holdSummaries', {}, by)
/** The next text message to the phone that this browser plays; empty when there is none. */
export const nextMessage = (by = thisPage): Promise<string> => tell('nextMessage', {}, by)
/** What this browser has sent, and how often. */
export const arrivals = async (by = thisPage): Promise<Arrivals> => JSON.parse(await tell('arrivals', {}, by))
/** What a phone hands to the client when its user taps a notification of the assistant. */
export const notification = (by = thisPage): Promise<string> => tell('notification', {}, by)
