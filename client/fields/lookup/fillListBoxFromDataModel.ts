import { logged } from '../../../kit/log.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import { parseDataModelJsonToOptionMap } from '../../../wire/lookups/scopeData.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { fillListBoxFromScopeFile } from './fillListBoxFromScopeFile.ts'

/** What can be chosen in a list whose rows aren't in the layout: as the data model on this device has them, else as the server says. */
export async function fillListBoxFromDataModel(source: string): Promise<Options> {
  const model = await ZynStorage.getItem(source)
  const options = model ? logged('ZynParentEditorUtil', 'fillListBoxFromDataModel', () => parseDataModelJsonToOptionMap(model)) : undefined
  return options ?? fillListBoxFromScopeFile(source)
}
