import type { Editor } from '../Editor.ts'

/** One, two or three columns, by the width that a form has. */
export const resizeMainContentPanel: (editor: Editor) => void = () => {
  throw new Error('resizeMainContentPanel is not there yet')
}

/** Gives all group contents within an element the class of their columns. */
export const resizeMainContentPanelForGrpBox: (element: Element, className: string) => void = () => {
  throw new Error('resizeMainContentPanelForGrpBox is not there yet')
}

/** Lets the content of each page begin below its header. */
export const reSizeContent: () => void = () => {
  throw new Error('reSizeContent is not there yet')
}
