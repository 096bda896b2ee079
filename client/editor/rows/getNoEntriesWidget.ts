import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'

const capital = (words: string): string => words.slice(0, 1).toUpperCase() + words.slice(1)

/** Says that a form has no rows yet; -1 are the taxes of a row. */
export function getNoEntriesWidget({ details, entry }: Editor, formNo: number): HTMLElement {
  const { name, title } = entry.object
  const form = details.getFormDetails(formNo)
  const isNamed = Boolean(form?.formName && title)
  const message = (formNo === -1 ? text.noTaxes : text.noEntries)
    .replaceAll('{form}', isNamed ? capital(form!.formName.toLowerCase()) : (form?.title ?? ''))
    .replaceAll('{object}', isNamed ? title : formNo === -1 ? name : capital(name))
  return Object.assign(document.createElement('p'), { id: 'noFeedInfo', className: 'empty', textContent: message })
}
