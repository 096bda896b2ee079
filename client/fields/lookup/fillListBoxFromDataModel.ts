import { logged } from '../../../kit/log.ts'
import { parseDataModelJsonToOptionMap } from '../../../wire/lookups/scopeData.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import type { Descriptor } from '../Descriptor.ts'
import { fillListBoxFromScopeFile } from './fillListBoxFromScopeFile.ts'

/** What can be chosen in a list whose rows aren't in the layout: as the data model on this device has them, else as the server says. */
export async function fillListBoxFromDataModel(source: string): Promise<NonNullable<Descriptor['options']>> {
  const model = await ZynStorage.getItem(source)
  const options = model ? logged('ZynParentEditorUtil', 'fillListBoxFromDataModel', () => parseDataModelJsonToOptionMap(model)) : undefined
  return options ?? fillListBoxFromScopeFile(source)
}
