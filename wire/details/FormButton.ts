import { isSameName } from '../../kit/texts/isSameName.ts'

/** What an editor may offer on a form beside its fields, by the names that the client's buttons have. */
const buttonNames = ['Save', 'Next', 'Previous', 'Finish', 'Add', 'Done', 'Delete', 'Cancel'] as const

export interface FormButton {
  formNo: string
  name: (typeof buttonNames)[number]
  /** What it says, in the words of the server. */
  title: string
}

/** A "button" element with these three as attributes; nothing when the client has no such button. */
export function readButton(element: Element): FormButton | undefined {
  const value = (attribute: string): string => element.getAttribute(attribute)?.trim() ?? ''
  const name = buttonNames.find((one) => isSameName(one, value('name')))
  return name && { formNo: value('formNo'), name, title: value('title') || name }
}
