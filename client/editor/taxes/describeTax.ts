import { taxDescription, taxForm } from '../../../wire/records/taxes.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'

/** Says what a tax is called that has another environment now. The phone keeps what it has heard once. */
export async function describeTax({ entry, model, left }: Editor, domID: string): Promise<void> {
  const environmentNow = (): string => model.get(`Detail${taxForm}.${domID}.tax_env`).value.trim()
  const [object, environment] = [entry.object.name, environmentNow()]
  const name: FieldId = `Detail${taxForm}.${domID}.tax_descr`
  // That of the one before doesn't stay, however late this one comes.
  model.take([[name, { value: '' }]])
  const keep = connectionKey(`${object}_TAXENV_${environment}_${session.user.userID}`)
  const answer = environment ? await ask(taxDescription, { object, environment }, { keep, busy: false, signal: left }) : undefined
  if (answer?.kind !== 'reply' || left.aborted || !model.getRow(taxForm, domID) || environmentNow() !== environment) return
  model.take([[name, { value: answer.reply }]])
}
