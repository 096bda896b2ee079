import type { Finish } from '../../../wire/records/finishTransaction.ts'
import type { EditedForm } from '../../../wire/records/recordData.ts'
import type { MenuEntry } from '../screens.ts'

/** The step of a transaction that a request stands for. For objects that work offline the offline steps on the phone answer it. */
export interface RecordStep extends Partial<Pick<EditedForm, 'editorId' | 'mode' | 'keys'>> {
  object: string
  form: number
  /** The form to which the step leads, where it leads to another one. */
  next?: number
  step: 'open' | 'next' | 'add' | 'remove' | 'finish'
  /** The rows of the form that is left, as they would be sent. */
  detail?: string
  /** The row that the step is about, and the row that it belongs to. */
  row?: string
  parent?: string
  /** The request of a finish, which is sent later as it stands, and how its object was opened. */
  finish?: Finish
  menu?: Pick<MenuEntry, 'type' | 'title'>
}

/** How the phone has answered a step. Undefined: the object doesn't work offline now, and the request goes to the server. */
export type Recorded = { kind: 'reply'; text: string } | { kind: 'declined' } | undefined

let recorder: ((step: RecordStep) => Promise<Recorded>) | undefined

export const answerRecords = (answer: (step: RecordStep) => Promise<Recorded>): void => {
  recorder = answer
}

export const askRecord = async (step: RecordStep): Promise<Recorded> => recorder?.(step)
