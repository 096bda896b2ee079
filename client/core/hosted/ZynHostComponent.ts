import { logged } from '../../../kit/log.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import { type Content, WallToWallPanel } from '../frame/WallToWallPanel.ts'
import type { MenuEntry, Screens } from '../screens.ts'
import { session } from '../session.ts'
import { createHostWidget } from './createHostWidget.ts'
import { HostComponentLoader, hasLeft } from './HostComponentLoader.ts'

/** A page that shows one screen of the component host: the one that the object is named after. */
export class ZynHostComponent extends WallToWallPanel {
  readonly #widget: HTMLElement
  readonly #loader: HostComponentLoader
  #isPlaced = false

  constructor(from: WallToWallPanel | undefined, { name, title }: MenuEntry) {
    super(title, from)
    this.#widget = createHostWidget(name)
    this.#loader = new HostComponentLoader(name, name)
    Object.assign(this.#loader.componentData, { showHeader: 'true', cacheComp: 'false', userID: session.user.userID })
    this.#loader.eventHandler = (event) => {
      if (hasLeft(event)) this.leadBack()
    }
  }

  /** A component of several screens knows itself what lies before the one in sight, and tells when its user leaves it. */
  override back(): void {
    const { instance } = this.#loader
    if (instance?.goBack) instance.goBack()
    else super.back()
  }

  protected draw(): Content {
    return this.#widget
  }

  /** Runs again when the page that covered this one has been left: the component is still there then, and isn't placed anew. */
  override enter(): void {
    super.enter()
    if (this.#isPlaced) return
    this.#isPlaced = true
    const say = (error: string): void => void ZynAlert.showAlert(`ZynHostComponent :: Exception ${error}`)
    void logged('ZynHostComponent', 'enter', () => this.#loader.load(this.left), say)
  }
}

export const open = (from: WallToWallPanel | undefined, { object }: Screens['component']): ZynHostComponent =>
  new ZynHostComponent(from, object)
