import { taxDescription, taxForm } from '../../../wire/records/taxes.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import type { Editor } from '../Editor.ts'

/** Says what a tax is called that has another environment now. The phone keeps what it has heard once. */
export async function describeTax({ entry, model, left }: Editor, domID: string): Promise<void> {
  const environmentNow = (): string => model.get(`Detail${taxForm}.${domID}.tax_env`).value.trim()
  const [object, environment] = [entry.object.name, environmentNow()]
  const keep = connectionKey(`${object}_TAXENV_${environment}_${session.user.userID}`)
  const answer = environment ? await ask(taxDescription, { object, environment }, { keep, busy: false, signal: left }) : undefined
  if (left.aborted || !model.getRow(taxForm, domID) || environmentNow() !== environment) return
  const value = answer?.kind === 'reply' ? answer.reply : ''
  model.take([[`Detail${taxForm}.${domID}.tax_descr`, { value }]])
}
