import { type FormMetadata, formMetadata, type MetadataRequest } from '../../../wire/details/formMetadata.ts'
import { reportCriteria } from '../../../wire/printing/criteria.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { criteriaKey, layoutKey, taxLayoutKey } from './layoutKey.ts'
import { sendForOptions } from './listOptions.ts'
import type { ObjDetails } from './ObjDetails.ts'

/** Who wants to draw a form: the server has other layouts for each. */
export type FormReader = MetadataRequest['editor'] | 'report'

/** The layout of a form, from the device where it is kept, else from the server. What can be chosen in its lists may still be on its way. */
export async function downloadFormMetadata(...asked: Parameters<typeof download>): Promise<Answer<FormMetadata>> {
  const answer = await download(...asked)
  if (answer.kind === 'reply') sendForOptions(answer.reply)
  return answer
}

async function download(details: ObjDetails, form: string, editor: FormReader, manner?: Manner): Promise<Answer<FormMetadata>> {
  if (editor === 'report') return ask(reportCriteria, { object: details.name }, { ...manner, keep: criteriaKey(details.name) })
  const { scrFlag, formName = '' } = details.getFormDetails(form) ?? {}
  const tabType = scrFlag || 'F'
  const request = { object: details.name, form, formName, tabType: editor === 'process' ? '' : tabType, editor }
  const keep = layoutKey(details.name, form, tabType)
  const answer = await ask(formMetadata, request, { ...manner, keep })
  // A form without fields is still being configured: the next opening asks for it anew.
  if (answer.kind === 'reply' && !answer.reply.ColumnObject.length) await ZynStorage.removeItem(keep)
  return answer
}

/** The layout of the tax rows. */
export const downloadTaxTranMetadata = (editor: MetadataRequest['editor'], manner?: Manner): Promise<Answer<FormMetadata>> =>
  ask(formMetadata, { object: 'taxtran', form: '1', tabType: 'T', editor }, { ...manner, keep: taxLayoutKey() })
