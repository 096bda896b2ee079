import type { EditedForm } from '../../wire/recordData.ts'
import type { Manner } from '../core/ask.ts'
import type { RecordStep } from '../core/records.ts'
import type { Editor } from './Editor.ts'

/** What each request of an editor says of it. */
export const editedForm = ({ entry, details, editorId, mode, keys }: Editor, form: number): EditedForm => ({
  ...{ object: entry.object.name, form, formType: details.getFormDetails(form)?.formType ?? '', editorId, mode, keys },
})

/** The record on the phone answers only editors that were opened without a network; the others speak with the server to their end. */
export const stepManner = ({ entry, isOffline, left }: Editor, step: Omit<RecordStep, 'object'>): Manner => ({
  ...{ gates: true, signal: left, record: isOffline ? { object: entry.object.name, ...step } : undefined },
})
