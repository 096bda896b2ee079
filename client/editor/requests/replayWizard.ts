import { objectForms } from '../../../wire/details/objectForms.ts'
import { finishWizard } from '../../../wire/records/finishTransaction.ts'
import { createWizardBean } from '../../../wire/records/wizardBean.ts'
import { finishPages } from '../../../wire/records/wizardPages.ts'
import { ask } from '../../core/requests/ask.ts'
import { formsKey } from '../../objects/details/layoutKey.ts'
import { isStillHere, type Replay } from '../../offline/sending/replays.ts'
import { isBmrObject } from '../isBmrObject.ts'

/** Sends a stored wizard: the server begins it anew with all that its user has entered, and ends it. */
export const replayWizard: Replay = async (entry, busy) => {
  const { finish, objectType, position } = entry
  const { object, editorId, details } = finish
  const manner = { online: true, busy, unattended: true } as const
  const forms = await ask(objectForms, { object }, { ...manner, keep: formsKey(object) })
  const begun =
    forms.kind === 'reply' ? await ask(createWizardBean, { object, editorId, details, formCount: forms.reply.forms.length }, manner) : forms
  // The end of the wizard warns of the same once more.
  const isMereWarning = begun.kind === 'refused' && begun.warning
  if (begun.kind !== 'reply' && !isMereWarning) return { kind: 'not begun', why: begun }
  if (!isStillHere(entry)) return { kind: 'not sent', why: 'dropped' }
  return ask(isBmrObject({ name: object, type: objectType }) ? finishPages : finishWizard, finish, { ...manner, position })
}
