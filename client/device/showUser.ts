import type { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { canOpen, openScreen } from '../core/screens.ts'
import { userImage } from './files/userImage.ts'

/** Puts the signed-in user's picture into the header of a page. A tap on it shows what concerns only him. */
export function showUser(page: WallToWallPanel): void {
  const open = ({ currentTarget }: Event): void => void openScreen('userInfo', { button: currentTarget as Element }, page)
  if (canOpen('userInfo')) page.setUserInfoWidget(userImage(), open)
}
