import { readXml, textOf, writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import { ChangeSetEnvelope, writeChangeSetHeader } from './changeSet.ts'
import type { EditedForm } from './recordData.ts'

export interface Finish extends EditedForm {
  /** The rows of all forms, also those that are to be deleted. */
  details: string
  /** The user has confirmed the warnings. */
  forced: boolean
}

export interface Booked {
  transaction: string
  /** Of the record, as it is called from now on. */
  key: string
}

/**
 * `not sent`: the client itself has answered, because the network is too poor. `kept`: it has, because the transaction lies on the
 * phone now and will be sent. `not booked`: the server has, and names no transaction.
 */
export type FinishReply = ({ kind: 'booked' } & Booked) | { kind: 'not sent' } | { kind: 'kept' } | { kind: 'not booked'; says: string }

const transactionCompleted = 'Transaction Completed #ID'

const kept = 'keptOnPhone'

/** The phone's own answer to a finish. */
export const writeKept = (): string => writeXml('Root', writeXml('Detail1', kept))

export const finishTransaction: Exchange<Finish, FinishReply> = {
  method: 'POST',
  path: '/vetra/RIAWizardHandlerServlet',
  body: 'form',
  parameters: ({ object, form, formType, editorId, mode, keys, details, forced }) => {
    const header = { objName: object, objContext: String(form), editFlag: mode, keyValue: keys, forcedSave: String(forced) }
    return {
      ACTION: 'finish',
      OBJ_NAME: object,
      FORM_NO: String(form),
      FORM_TYPE: formType,
      EDIT_FLAG: mode,
      PK_VALUES: keys,
      EDITOR_ID: editorId,
      EDITOR: 'MobEditor',
      dummyInt: String(Math.random()),
      CHG_STR: ChangeSetEnvelope(writeChangeSetHeader({ ...header, forcedconfirm: 'false', isSaveNConitinue: 'false' }), details),
    }
  },
  read(text) {
    const root = readXml(text)
    // Nobody knows then whether it has been booked.
    if (!root) throw new Error('No result of a transaction.')
    const transaction = textOf(root, 'prv_tran_id').trim()
    const says = textOf(root, 'Detail1')
    if (transaction) return { kind: 'booked', transaction, key: root.getElementsByTagName('Detail1')[0]?.getAttribute('dbID') ?? '' }
    if (says === kept) return { kind: 'kept' }
    return says === 'endTransactionWizard' ? { kind: 'not sent' } : { kind: 'not booked', says }
  },
  errors: readMessages,
}

/** The end of a wizard or a process. */
export const finishWizard: Exchange<Finish, FinishReply> = {
  ...finishTransaction,
  parameters: (finish, caller) => ({ ...finishTransaction.parameters(finish, caller), EDITOR: 'MobWizard' }),
}

export const writeBooked = ({ transaction, key }: Booked): string =>
  writeXml(
    'Root',
    writeXml('prv_tran_id', writeText(transaction)) + writeXml('Detail1', writeText(`${transactionCompleted} ${key}`), { dbID: key }),
  )
