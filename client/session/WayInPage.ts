import { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'

/** A page on the way to the first one. There is no menu yet that could stand beside it on a tablet. */
export abstract class WayInPage extends WallToWallPanel {
  protected override parentContainer(): HTMLElement {
    return document.body
  }
}
