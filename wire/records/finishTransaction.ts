import { elementOf, readXml, textOf, writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readMessages, readTypedMessages } from '../messages.ts'
import { readYes } from '../yesOrNo.ts'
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

/** Servers may name nothing but the transaction: then an edited record is called as before, and a new one by its transaction. */
export const nameRecord = <Named extends Booked>(booked: Named, { mode, keys }: Pick<Finish, 'mode' | 'keys'>): Named => ({
  ...booked,
  key: (booked.key || (mode === 'E' && keys) || booked.transaction).replace(/:$/, ''),
})

/**
 * `not sent`: the client itself has answered, because the network is too poor. `kept`: it has, because the transaction lies on the
 * phone now and will be sent. `unnamed`: the server has said yes, and names no transaction.
 */
export type FinishReply = ({ kind: 'booked' } & Booked) | { kind: 'not sent' } | { kind: 'kept' } | { kind: 'unnamed'; says: string }

const kept = 'keptOnPhone'

/** The phone's own answer to a finish. */
export const writeKept = (): string => writeXml('Root', writeXml('Detail1', kept))

const transactionIn = (root?: Element): string => (root ? textOf(root, 'prv_tran_id').trim() : '')

function readFinish(text: string): FinishReply {
  const root = readXml(text)
  const transaction = transactionIn(root)
  if (transaction) return { kind: 'booked', transaction, key: elementOf(root, 'Detail1')?.getAttribute('dbID') ?? '' }
  // After anything else nobody knows whether it has been booked.
  readYes(text)
  const says = root ? textOf(root, 'Detail1') || textOf(root, root.nodeName) : text.trim()
  if (says === kept) return { kind: 'kept' }
  return says === 'endTransactionWizard' ? { kind: 'not sent' } : { kind: 'unnamed', says }
}

export const finishTransaction: Exchange<Finish, FinishReply> = {
  needs: 'proof',
  changes: 'once',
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
  read: readFinish,
  // A record may be called "Error 5".
  readOwn: (text) => (transactionIn(readXml(text)) ? readFinish(text) : undefined),
  // Beside the number of a transaction a message that names no type only informs.
  errors: (text) => (transactionIn(readXml(text)) ? readTypedMessages : readMessages)(text),
}

/** The end of a wizard or a process. */
export const finishWizard: Exchange<Finish, FinishReply> = {
  ...finishTransaction,
  parameters: (finish, caller) => ({ ...finishTransaction.parameters(finish, caller), EDITOR: 'MobWizard' }),
}

/** Warnings may stand before it. */
export const writeBooked = (transaction: string, errors = ''): string =>
  writeXml('Reply', errors + writeXml('prv_tran_id', writeText(transaction)))
