import { logged } from '../../../kit/log.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import { parseDataModelJsonToOptionMap } from '../../../wire/lookups/scopeData.ts'
import type { Answer, Manner } from '../../core/requests/ask.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { fillListBoxFromScopeFile } from './fillListBoxFromScopeFile.ts'

/** What can be chosen in a list whose rows aren't in the layout: as the data model on this device has them, else as the server says. */
export async function fillListBoxFromDataModel(source: string, manner: Manner = {}): Promise<Answer<Options>> {
  const model = await ZynStorage.getItem(source)
  const reply = model ? logged('ZynParentEditorUtil', 'fillListBoxFromDataModel', () => parseDataModelJsonToOptionMap(model)) : undefined
  return reply ? { kind: 'reply', reply, stored: true } : fillListBoxFromScopeFile(source, manner)
}
