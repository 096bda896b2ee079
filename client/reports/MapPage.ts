/*
 * Shows a form of criteria with a map below it, and asks for the map anew whenever a criterion
 * changes. The page is handed out only once its form could be drawn; the first map is then already
 * on its way. Form and map share one model: the form writes the values, and the map is asked for
 * with them. Each request has its own abort signal, which ends when the next one starts or the
 * page is left.
 */
import { html } from 'lit'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import { MapProviderUtil } from '../../formats/maps/MapProviderUtil.ts'
import { busy } from '../../kit/popups/busy.ts'
import { drawEmpty } from '../core/frame/drawEmpty.ts'
import { type Content, WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import type { MenuEntry, Screens } from '../core/screens.ts'
import { text as frame } from '../core/texts.ts'
import { text as feeds } from '../feeds/texts.ts'
import { describeFields } from '../fields/describeFields.ts'
import { drawFreeForm } from '../fields/layout/drawFreeForm.ts'
import type { FormLayouts } from '../objects/details/FormLayouts.ts'
import { createNewWizardObjDetails, needLayout, type ObjectOpening } from '../objects/details/objectForms.ts'
import { FormDataModel } from '../objects/record/FormDataModel.ts'
import { text } from './texts.ts'

/** A map of what the server knows for a few criteria, such as where somebody has been that day. */
class MapPage extends WallToWallPanel {
  /**
   * One element for the whole life of the page: the map is drawn into it from outside, so it has
   * to outlast every refresh.
   */
  readonly #area = Object.assign(document.createElement('div'), { className: 'mapPlace' })
  readonly #model = new FormDataModel()
  #form?: HTMLElement
  /** Ends when other criteria hold. */
  #asking = new AbortController()
  /**
   * Undefined while a map is shown or on its way, so the area stays visible then.
   */
  #missing?: 'nothing' | 'failed'

  constructor(
    from: WallToWallPanel | undefined,
    private readonly object: MenuEntry,
  ) {
    super(object.title, from)
    // Looks up the controller only when the page is left, and so ends the latest request, not the
    // first.
    this.left.addEventListener('abort', () => this.#asking.abort(), { once: true })
  }

  /** False when there are no criteria to be had, and the user knows why. */
  async prepare(): Promise<boolean> {
    const { name, type } = this.object
    const opening: ObjectOpening = { object: { name, type }, editor: 'wizard', until: this.left }
    const layouts = await createNewWizardObjDetails(opening)
    const form = layouts?.details.forms[0]?.no
    // Only the first form is used. No layouts, no form or a layout that can't be had all end here,
    // before anything is drawn.
    if (!layouts || !form || !(await needLayout(layouts, form, opening))) return false
    this.#form = this.#drawCriteria(layouts, form)
    // Not awaited, so that the page opens with its criteria while the map is still loading.
    void this.#show()
    return true
  }

  #drawCriteria({ layouts, details }: FormLayouts, form: string): HTMLElement {
    // Is there for certain, as prepare goes on only after needLayout has agreed to this form.
    const layout = layouts.get(form)!
    const fields = describeFields(layout, details, Number(form), '1')
    this.#model.setFormNo(Number(form))
    this.#model.setDomId('1')
    // The initial values must be in the model before the first request, which reads them from
    // there.
    this.#model.take(fields.map(({ id, initial }) => [id, { value: initial }]))
    const record = { object: this.object.name, editorId: '', keys: '', mode: 'A' } as const
    const changed = (): void => void this.#show()
    return drawFreeForm({ layout, fields, context: { model: this.#model, isViewed: false, record, changed, until: this.left } })
  }

  async #show(): Promise<void> {
    // The old request ends before the new one takes its place, so an answer to earlier criteria is
    // no longer waited for.
    this.#asking.abort()
    const asking = new AbortController()
    this.#asking = asking
    this.#missing = undefined
    this.refresh()
    // Called by the map when it has nothing to show; the flag tells a failure from an empty
    // answer.
    const hide = (isFailed: boolean): void => {
      this.#missing = isFailed ? 'failed' : 'nothing'
      this.refresh()
    }
    const map = new MapProviderUtil(this.object.name, this.#model)
    await busy(frame.loading, () => map.showMap({ mapId: this.object.name, container: this.#area, hide, until: asking.signal }))
  }

  #drawMissing(): Content {
    if (!this.#missing) return null
    // An empty answer gets no button, since asking again with the same criteria is no help. A
    // failure does.
    if (this.#missing === 'nothing') return drawEmpty(mapPin, text.nothingOnMap)
    return drawEmpty(mapPin, text.noMap, { text: feeds.tryAgain, run: () => void this.#show() })
  }

  protected draw(): Content {
    // Hidden and not left out, so that the same element is there for the next map.
    this.#area.hidden = this.#missing !== undefined
    return html`<div class="mapOfCriteria">${this.#form}${this.#area}${this.#drawMissing()}</div>`
  }
}

export async function open(from: WallToWallPanel | undefined, { object }: Screens['map']): Promise<WallToWallPanel | undefined> {
  const page = new MapPage(from, object)
  return (await page.prepare()) ? page : undefined
}
