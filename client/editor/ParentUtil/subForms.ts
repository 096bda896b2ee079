import type { Content } from '../../core/WallToWallPanel.ts'
import type { Editor } from '../Editor.ts'
import type { RowMap } from '../SubFormRowStore.ts'

/** The way to the forms that belong to a row. */
export const getDetailFormsLink: (editor: Editor, formNo: number, row: RowMap) => Content = () => {
  throw new Error('getDetailFormsLink is not there yet')
}

/** The same for the pages of a form that has several. */
export const getSubformsLink: (editor: Editor, formNo: number, row: RowMap) => Content = () => {
  throw new Error('getSubformsLink is not there yet')
}

/** Whether one of a form's pages is drawn as a page within it. */
export const hasSubPageForms: (editor: Editor, formNo: number) => boolean = () => {
  throw new Error('hasSubPageForms is not there yet')
}

/** Closes the named forms ("3", "3,4") for what belongs to a row. */
export const protectSubForm: (editor: Editor, row: RowMap, forms: string) => void = () => {
  throw new Error('protectSubForm is not there yet')
}

/** Opens again what the row's "protectSubform" names, and forgets that. */
export const unprotectSubForm: (editor: Editor, formNo: number, domID: string) => void = () => {
  throw new Error('unprotectSubForm is not there yet')
}
