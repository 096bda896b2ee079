import type { Content } from '../core/WallToWallPanel.ts'

export interface GroupBox {
  element: HTMLElement
  /** The text of its header. */
  id: string
  isOpen(): boolean
  toggle(open: boolean): void
}

/** A box with a header that opens and closes it. `fill` is called when its content is first needed. */
export const createGroupBox: (header: string, fill: () => Content, open: boolean) => GroupBox = () => {
  throw new Error('createGroupBox is not there yet')
}
