import type { Screens } from '../../core/screens.ts'
import { isOfflineObject } from '../details/offlineObjects.ts'

/** What an editor is opened with. */
export interface EditorEntry
  extends Required<Omit<Screens['editor'], 'stored' | 'wizard' | 'beside' | 'chosen'>>,
    Pick<Screens['editor'], 'stored' | 'wizard' | 'chosen'> {
  /** The object can be worked with without a network. */
  offline: boolean
}

export const toEditorEntry = ({ object, mode, keys = '', preset = {}, chosen, stored, wizard }: Screens['editor']): EditorEntry => ({
  object,
  mode,
  preset,
  chosen,
  stored,
  wizard,
  offline: isOfflineObject(object.name),
  // A new record has no key yet, whatever the link to it says.
  keys: mode === 'A' ? '' : keys,
})
