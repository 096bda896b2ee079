import { isOnline } from '../../../bridges/phone/network.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { inbox, type WorkflowEntry, writeInbox } from '../../../wire/workflow/inbox.ts'
import { emptyList } from '../../../wire/xmlReply.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { tell } from '../../core/news.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { findKnown } from '../../objects/details/entryOf.ts'

type List =
  | { kind: 'waiting' }
  /** `isKept`: as it was when the server could last be reached. */
  | { kind: 'entries'; entries: readonly WorkflowEntry[]; isKept: boolean }
  | { kind: 'failed'; message: string }

/** What waits for the user's signature. It outlives the pages that show it, and so do the kinds that he has chosen; none stands for all. */
export const pendingWorkflows = ofUser(() => ({
  list: { kind: 'waiting' } as List,
  chosen: new Set<string>(),
  /** Signed without an answer: nobody knows whether that counts until the server has sent its list. */
  unclear: [] as readonly WorkflowEntry[],
  /** In their order: a list that was asked for before one of them still has it. */
  signed: [] as WorkflowEntry[],
}))

const storageKey = (): string => connectionKey(`${session.user.userID}_/vetra/WebWXPSignAjaxDataServlet?`)

export const pendingEntries = (): readonly WorkflowEntry[] => {
  const { list } = pendingWorkflows()
  return list.kind === 'entries' ? list.entries : []
}

/** Asks the server. Where it can't be reached, the list of last time serves. `unasked`: the user is busy with something else. */
export async function fetchPending({ unasked = false } = {}): Promise<void> {
  const own = pendingWorkflows()
  const {
    signed: { length },
    unclear,
  } = own
  // A list that isn't there yet is drawn as on its way, and whoever looks at it can leave.
  const busy = unasked || own.list.kind === 'waiting' ? false : undefined
  const answer = await ask(inbox, {}, { keep: storageKey(), fresh: isOnline(), busy })
  if (answer.kind === 'reply') {
    own.list = { kind: 'entries', entries: answer.reply, isKept: answer.stored }
    for (const one of own.signed.slice(length)) await removePending(one)
    if (!answer.stored) settle(unclear)
  } else if ('message' in answer) {
    // What was there before is still the best that is known.
    if (own.list.kind !== 'entries') own.list = { kind: 'failed', message: answer.message }
    else if (!unasked) await ZynAlert.showAlert(answer.message)
  }
  tell('inbox changed', {})
}

const isSame = (one: WorkflowEntry, other: WorkflowEntry): boolean =>
  one.ref_ser === other.ref_ser && one.ref_id === other.ref_id && one.line_no === other.line_no

/** Whether the list has come without this entry. */
export const isGone = (entry: WorkflowEntry): boolean => {
  const { list } = pendingWorkflows()
  return list.kind === 'entries' && !list.entries.some((one) => isSame(one, entry))
}

export const isUnclear = (entry: WorkflowEntry): boolean => pendingWorkflows().unclear.some((one) => isSame(one, entry))

export function noteUnclear(entry: WorkflowEntry): void {
  const own = pendingWorkflows()
  own.unclear = [...own.unclear, entry]
  tell('inbox changed', {})
}

export const tellChanged = ({ obj_name, ref_id }: WorkflowEntry): void => tell('records changed', { object: obj_name, keys: ref_id })

/** What had been signed without an answer when the list was asked for. */
function settle(unclear: readonly WorkflowEntry[]): void {
  const own = pendingWorkflows()
  own.unclear = own.unclear.filter((one) => !unclear.includes(one))
  unclear.filter(isGone).forEach(tellChanged)
}

/** A signed entry is gone at once, also from the list that serves without a network. */
export async function removePending(signed: WorkflowEntry): Promise<void> {
  const own = pendingWorkflows()
  own.signed.push(signed)
  if (own.list.kind !== 'entries') return
  const entries = own.list.entries.filter((one) => !isSame(one, signed))
  own.list = { ...own.list, entries }
  tell('inbox changed', {})
  await ZynStorage.setItem(storageKey(), writeInbox(entries) || emptyList)
}

/** Entries of one object. One that names none has that of its series; where nothing tells which that is, the series stands for it. */
export interface WorkflowGroup {
  key: string
  title: string
  image: string
  entries: WorkflowEntry[]
}

export function groupPending(): WorkflowGroup[] {
  const groups = new Map<string, WorkflowGroup>()
  const entries = pendingEntries()
  for (const entry of entries) {
    const { ref_ser, title, image } = entry
    const named = entry.obj_name.trim() ? entry : entries.find((one) => one.ref_ser === ref_ser && one.obj_name.trim())
    const object = named?.obj_name.trim() ?? ''
    const key = object || ref_ser
    const known = (object && (named?.title.trim() || findKnown(object)?.title)) || title.trim() || ref_ser
    const group = groups.get(key) ?? { key, title: known, image, entries: [] }
    group.entries.push(entry)
    groups.set(key, group)
  }
  return [...groups.values()]
}

/** The groups that the filter lets through; once the last entry of a chosen kind is signed, the others come back. */
export function shownGroups(): WorkflowGroup[] {
  const groups = groupPending()
  const { chosen } = pendingWorkflows()
  const found = groups.filter(({ key }) => chosen.has(key))
  return found.length ? found : groups
}
