import type { Finish } from '../../../wire/records/finishTransaction.ts'
import type { ServerError } from '../../../wire/refusal.ts'
import type { SurveyRecord } from '../../../wire/surveys/surveys.ts'
import type { SentPosition } from '../../core/requests/address.ts'

/** Whose work a transaction is: only this user sees it, and only he sends it. */
export interface Owner {
  /** Empty in entries of before this list had owners: their editor ids begin with the user. */
  user: string
  server: string
  /** Where the transaction was entered: it goes out only while its user is there. Entries of an older version name no site, and go out anywhere. */
  application: string
  site?: string
  /** Application and site in words. */
  workplace?: string
}

interface Waiting {
  kind: 'waiting'
}
export interface Refused {
  kind: 'refused'
  message: string
  /** The server has only warned: the user may confirm that and send the same again. */
  warning: boolean
  /** Where the server names the fields that are wrong. Entries of before haven't kept them. */
  errors?: readonly ServerError[]
}
export type State =
  | Waiting
  | Refused
  /**
   * The request has left the phone, and nobody knows whether the server has booked it: it goes out again, unchanged, before the transaction can be
   * edited. `says`: what the server has said in place of an answer.
   */
  | { kind: 'sent'; before: Waiting | Refused; says?: string }
  /** The server has booked it under this key, and its attachments are still to be uploaded. No list shows the transaction any more. */
  | { kind: 'booked'; key: string }

/** A transaction that was finished on this phone, with all that the server must be told of it. */
export interface StoredTransaction {
  /** The layout of this entry. A later one only adds fields; `readStored` fills them in. */
  layout: 1
  /** Its offline data id: "<object><editor id>", one entry each. */
  id: string
  /** Where it stands in the list. */
  place: number
  /** The request as it is sent, with the id of the editor in which the transaction was begun. */
  finish: Finish
  /** "T", "S", "W": who sends it (`replays.ts`). */
  objectType: string
  /** The title of the object, for the row in the list. */
  title: string
  /** By this the transaction is found again: the record's key, or the date of a daily report. */
  key: string
  /** The raw key of its object's own list (`objectKey`). */
  objectKey: string
  owner: Owner
  /** In milliseconds. */
  savedAt: number
  /** Where its user stood when he finished it. Without one it goes with that of the moment of its sending. */
  position?: SentPosition
  /** Ids of the cached files that go with it. */
  attachments: string[]
  /** Of an answered survey: what is sent beside the answers. */
  survey?: SurveyRecord
  state: State
}

export type NewTransaction = Omit<StoredTransaction, 'layout' | 'id' | 'place' | 'state'>

/** What an entry of an earlier layout doesn't have yet. */
const added: Pick<StoredTransaction, 'attachments'> = { attachments: [] }

export const readStored = (found: object): StoredTransaction => ({ ...added, ...(found as StoredTransaction) })
