/*
 * Builds the line shown where a form has no rows, with the form and the object put into its words.
 * A form of choices takes the message kept for it in missingOffers, or else a general one, and
 * never gets as far as noEntries.
 */
import { capital } from '../../../kit/texts/capital.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import { mayEnter } from '../place/mayEnter.ts'
import { text } from '../texts.ts'
import { isChoice } from './choice/offerRows.ts'

/** Says that a form has no rows yet, or none to choose from; -1 are the taxes of a row. */
export const getNoEntriesWidget = (editor: Editor, formNo: number): HTMLElement =>
  Object.assign(document.createElement('p'), {
    id: 'noFeedInfo',
    className: 'empty',
    textContent: isChoice(editor, formNo) ? (editor.missingOffers.get(formNo) ?? objects.noValues) : noEntries(editor, formNo),
  })

function noEntries(editor: Editor, formNo: number): string {
  const { details, entry } = editor
  const { name, title } = entry.object
  const form = details.getFormDetails(formNo)
  // Both names are needed for the specific wording; if either is empty, the form's title and the
  // object's name step in.
  const isNamed = Boolean(form?.formName && title)
  // The taxes are asked for first, so -1 never invites the user to add a row.
  const words = formNo === -1 ? text.noTaxes : mayEnter(editor) ? `${text.noEntries} ${text.addFirst}` : text.noEntries
  return words
    .replaceAll('{form}', isNamed ? capital(form!.formName.toLowerCase()) : (form?.title ?? ''))
    .replaceAll('{object}', isNamed ? title : formNo === -1 ? name : capital(name))
}
