import { writeXml } from '../../../kit/texts/xml.ts'
import { writeKept } from '../../../wire/records/finishTransaction.ts'
import { rowsOf, writeFormRows } from '../../../wire/records/formRows.ts'
import { refreshPosition } from '../../core/requests/position.ts'
import type { Recorded, RecordStep } from '../../core/requests/records.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { idOf } from '../queue/queue.ts'
import { blankForm } from './blankForm.ts'
import { checkOfflineIdExist, onOfflineIdChecked } from './dailyReport.ts'
import { getFormDataOffline } from './getFormDataOffline.ts'
import type { MZynOffline } from './MZynOffline.ts'
import { OfflineKeyHelper } from './OfflineKeyHelper.ts'
import { writeOfflineDataToFile } from './writeOfflineDataToFile.ts'

const reply = (text: string): Recorded => ({ kind: 'reply', text })
const declined: Recorded = { kind: 'declined' }

/**
 * Answers the requests of an editor that works without a network, in the words of the server. `start/offlineWork.ts` hands it to
 * `answerRecords`.
 */
export async function answerStep(step: RecordStep): Promise<Recorded> {
  // No request leaves that would do it.
  void refreshPosition()
  await offlineStore.load()
  const record = OfflineKeyHelper.recordOf(step.object)
  switch (step.step) {
    case 'open':
      return open(step, record)
    case 'add':
      return reply(await newRow(step))
    case 'next':
      return goOn(step, record)
    case 'remove':
      record.remove([step.form, step.row, ...(step.parent ? [step.parent] : [])].join('.'))
      return reply(writeXml('Root', ''))
    case 'finish':
      return finish(step)
  }
}

/** Answers with the rows of the record that is opened; all of them, where it is a transaction that waits on this phone. */
async function open(step: RecordStep, record: MZynOffline): Promise<Recorded> {
  const stored = offlineStore.find(idOf(step.object, step.editorId ?? ''))
  if (stored && !record.rows.size) record.insertRowDataOffline(stored.finish.details)
  if (record.rows.size) return reply(writeXml('Root', record.xml()))
  // A blank form in the place of a record that isn't here would be sent as its new values.
  return reply(step.mode === 'A' ? await newRow(step) : '')
}

const newRow = async ({ object, form, row = '1' }: RecordStep): Promise<string> => writeFormRows([await blankForm(object, form, row)])

/** Keeps the rows of the form that is left, and answers with those of the next one. */
async function goOn(step: RecordStep, record: MZynOffline): Promise<Recorded> {
  const { object, form, next = form + 1, detail = '', parent } = step
  const found = checkOfflineIdExist(step)
  if (found) {
    await onOfflineIdChecked(found, record)
    return declined
  }
  record.dropForm(form)
  record.insertRowDataOffline(detail)
  // Where a form has a list of rows, the user adds the first one himself.
  const blank = ObjDetails.getObjDetails(object).hasSeveralRows(next) ? '' : rowsOf(await newRow({ object, form: next, step: 'add' }), next)
  return reply(getFormDataOffline(record, next, blank, parent))
}

async function finish({ object, finish: sent, menu = { type: 'T', title: object } }: RecordStep): Promise<Recorded> {
  if (!sent) throw new Error(`A finish of "${object}" without its request.`)
  const isKept = await writeOfflineDataToFile({ finish: sent, objectType: menu.type, title: menu.title })
  return isKept ? reply(writeKept()) : declined
}
