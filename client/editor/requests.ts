import { queryText } from '../../kit/queryText.ts'
import { type EditedForm, recordData } from '../../wire/recordData.ts'
import type { Manner } from '../core/ask.ts'
import { caller } from '../core/caller.ts'
import { connectionKey } from '../core/connectionKey.ts'
import type { RecordStep } from '../core/records.ts'
import { session } from '../core/session.ts'
import { StorageKeyBuilder } from '../objects/StorageKeyBuilder.ts'
import type { Editor } from './Editor.ts'

/** What each request of an editor says of it. */
export const editedForm = ({ entry, details, editorId, mode, keys }: Editor, form: number): EditedForm => ({
  ...{ object: entry.object.name, form, formType: details.getFormDetails(form)?.formType ?? '', editorId, mode, keys },
})

/** The record on the phone answers only editors that were opened without a network; the others speak with the server to their end. */
export const stepManner = ({ entry, isOffline, left }: Editor, step: Omit<RecordStep, 'object'>): Manner => ({
  ...{ gates: true, signal: left, record: isOffline ? { object: entry.object.name, ...step } : undefined },
})

/** Where phones keep a form's new row, if the form says which values of the request tell one from another. */
export function newRowKey({ details }: Editor, request: EditedForm & { domID: string }): string | undefined {
  if (session.page.callerInterface !== 'MOBILE') return undefined
  const text = queryText(recordData.parameters(request, caller()))
  const key = new StorageKeyBuilder(details).getStorageKey(request.form, text)
  // What the server puts into a new row may be the user's own.
  return key && connectionKey(`${session.user.userID}_${key}`)
}
