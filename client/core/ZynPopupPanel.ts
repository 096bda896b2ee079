import type { Content } from './WallToWallPanel.ts'

/** A small dialog of the sign-in. Without a close label a tap beside it closes it. */
export class PasswordBubblePopup {
  constructor(readonly closeLabel: boolean) {}
  addWidget(_content: Content): void {
    throw new Error('Popups are not there yet')
  }
  show(): void {
    throw new Error('Popups are not there yet')
  }
  hide(): void {
    throw new Error('Popups are not there yet')
  }
}
