import { logged } from '../../../../kit/log.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import { leaveForm } from '../openForm.ts'
import { AddForm } from './AddForm.ts'

/** New documents for a record: of which type, from where, and what is said about each. The first one takes the place of `replaced`. */
export function drawAddForm(plugin: ContentPlugin, replaced?: AttachedDocument): HTMLElement {
  const form = new AddForm(plugin, replaced)
  const failed = (error: string): void => {
    leaveForm(form.element)
    void plugin.edition.say(`Exception in setSelectionUiIfRequired() : ${error}`)
  }
  void logged('ContentPlugin', 'setSelectionUiIfRequired', () => form.begin(), failed)
  return form.element
}
