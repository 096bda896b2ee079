/*
 * Shows a map for the arguments held in a form model, or a notice in its place. Each call of show
 * ends the request before it, clears the notice and has the provider fill one lasting element.
 * Results reach the screen through the owner's changed callback, which is expected to lead to a
 * new call of draw.
 */
import { html } from 'lit'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import { MapProviderUtil } from '../../../../formats/maps/MapProviderUtil.ts'
import { drawEmpty, drawFailure } from '../../../core/frame/lists/drawEmpty.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import type { FormDataModel } from '../../../objects/record/FormDataModel.ts'
import { text } from '../../texts.ts'

interface Manner {
  object: string
  /** The arguments of the page. */
  model: FormDataModel
  changed(): void
  until: AbortSignal
}

/** What the server knows for the arguments, on a map. */
export class CriteriaMap {
  /**
   * Made once and reused by every drawing, because the provider is given this very element to put
   * its map into.
   */
  readonly #area = Object.assign(document.createElement('div'), { className: 'mapPlace' })
  /** Ends when other arguments hold. */
  #asking = new AbortController()
  /**
   * Undefined while a map is being asked for or stands there, and also before the first call of
   * show.
   */
  #missing?: 'nothing' | 'failed'

  constructor(private readonly manner: Manner) {
    // One listener is enough for all requests: it looks up the current controller when the signal
    // fires, not now.
    manner.until.addEventListener('abort', () => this.#asking.abort(), { once: true })
  }

  async show(): Promise<void> {
    const { object, model, changed } = this.manner
    this.#asking.abort()
    const asking = new AbortController()
    this.#asking = asking
    this.#missing = undefined
    changed()
    const hide = (isFailed: boolean): void => {
      this.#missing = isFailed ? 'failed' : 'nothing'
      changed()
    }
    await new MapProviderUtil(object, model).showMap({ mapId: object, container: this.#area, hide, until: asking.signal })
  }

  draw(): Content {
    // Hidden, not removed, so a later try finds its container still in the template.
    this.#area.hidden = this.#missing !== undefined
    return html`${this.#area}${this.#drawMissing()}`
  }

  #drawMissing(): Content {
    if (!this.#missing) return null
    if (this.#missing === 'nothing') return drawEmpty(mapPin, text.nothingOnMap)
    return drawFailure(text.noMap, () => void this.show())
  }
}
