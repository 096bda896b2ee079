/*
 * Shows the user's places as a list of folding panels or as a map, and lets him search, add, edit,
 * save and delete them. The records and their unsaved changes live in MyPlaces, which asks for a
 * redraw through a callback; here are kept the view, the search text and the customers. New plugin
 * metadata starts the loading of both places and customers. After that each drawing reads MyPlaces
 * afresh, and what the form reports goes back to it as events. The width of the screen decides
 * where the form of the open place stands: in its panel, beside the list, or above its marker.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import list from 'lucide-static/icons/list.svg?raw'
import map from 'lucide-static/icons/map.svg?raw'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import textSearch from 'lucide-static/icons/text-search.svg?raw'
import { BehaviorSubject, NEVER, type Observable, switchAll } from 'rxjs'
import { icon } from '../../../kit/icon.ts'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'
import { drawFailure, skeletons } from '../../host/drawWaiting.ts'
import { type PophelpReply, PophelpService } from '../../host/lookups/PophelpService.ts'
import type { QVMapComponent } from '../../host/maps/QVMapComponent.ts'
import { whenBack } from '../../host/whenBack.ts'
import { FieldScreen } from '../FieldScreen.ts'
import { drawPlaceMark } from './drawPlaceMark.ts'
import { MyPlaces } from './MyPlaces.ts'
import { hasPosition } from './PlaceList.ts'
import { drawPlacesMap } from './PlacesMap.ts'
import type { PlaceChange } from './PteDetailComponent.ts'
import './PteDetailComponent.ts'

/** A tablet shows the open place beside the list. */
const wide = matchMedia('(min-width: 800px)')
/** A phone may never say where it is. */
const patience = 8000

/** The user's places: his home, and the doors of his customers. He finds them in a list and on a map. */
@customElement('app-placetimeentity')
export class PlaceTimeEntityComponent extends FieldScreen {
  /**
   * The places are no reactive state of this component, so their holder gets a callback to ask for
   * a redraw, and the signal that ends with the screen.
   */
  private readonly my = new MyPlaces(() => this.requestUpdate(), this.ended)
  @state() private customers: PophelpReply = { kind: 'loading' }
  /**
   * Carries requests, not replies. It begins with NEVER, so the customers stay at "loading" until
   * the first request is put in.
   */
  readonly #customers = new BehaviorSubject<Observable<PophelpReply>>(NEVER)
  @state() private listView = true
  /**
   * What is typed in the search field. It narrows the list alone; the map shows places whatever it
   * says.
   */
  @state() private wanted = ''

  constructor() {
    super()
    // The media query lives as long as the module, so the signal has to take the listener off
    // again. Drawing reads wide.matches directly, and Lit doesn't notice by itself when that
    // changes.
    wide.addEventListener('change', () => this.requestUpdate(), { signal: this.ended })
    // With switchAll a new request takes the place of the one before, so a late reply to the older
    // one can't overwrite the newer.
    this.follow(this.#customers.pipe(switchAll()), (reply) => {
      this.customers = reply
    })
  }

  override get hasEntry(): boolean {
    return this.my.list.hasEntry
  }

  /**
   * Unsaved changes are dropped without a question, and the answer is true in every case.
   */
  override async abort(): Promise<boolean> {
    this.my.dropChanges()
    return true
  }

  /** The client keeps the screen for the whole session, and shows it again: by then there may be other places, and new customers. */
  protected override willUpdate(changed: PropertyValues<this>): void {
    // Every redraw comes through here, also the one after each letter typed in the search. Without
    // this check each of them would load everything again.
    if (!changed.has('pluginMetadata')) return
    void this.my.load()
    this.askForCustomers()
  }

  /**
   * An arrow function, because it is handed on as a bare handler and must keep its "this".
   */
  private readonly askForCustomers = (): void => this.#customers.next(PophelpService.getRows('CUSTOMERCODES'))

  /**
   * There is no place to go to when MyPlaces refuses a second new entry while the first is
   * unsaved; then the view stays as it is.
   */
  private readonly add = (): void => {
    const place = this.my.addNewEntry()
    if (place && this.listView) this.showOpen()
    else if (place) this.locate(place)
  }

  /** A new place on the map begins where the phone is. Where that isn't known, it is looked for in its form. */
  private locate(place: PlaceRecord): void {
    this.querySelector<QVMapComponent>('qv-map')?.setCurrentPosition()
    setTimeout(() => {
      // Much can happen in eight seconds. The form opens only if the user is still on the map,
      // this very place is still the unsaved one, and it has no position yet; otherwise he would
      // be torn away from what he is doing.
      if (!this.listView && this.my.list.unsaved === place && !hasPosition(place)) this.edit(place)
    }, patience)
  }

  /** The form of a new place is below all others, and needs a moment until it is there. */
  private showOpen(): void {
    // The class "open" is there only after the panel has been drawn. On the map there is no such
    // panel, and then nothing scrolls.
    setTimeout(() => this.querySelector('.groupBox.open')?.scrollIntoView({ block: 'start' }), 200)
  }

  /** On a phone the form stands in the list, where there is room for the keyboard. */
  private readonly edit = (place: PlaceRecord): void => {
    this.my.selectedPte = place
    // A phone goes to the list in any case. A tablet stays on the map if the place has a position,
    // since the form hangs on its marker; without a position there is no marker, so the list it
    // is.
    this.listView = !wide.matches || !hasPosition(place)
    // On a tablet listView can keep its value, and then setting it causes no redraw.
    this.requestUpdate()
    this.showOpen()
  }

  protected override render(): TemplateResult {
    const { my, listView } = this
    const turn = (): void => {
      this.listView = !listView
    }
    const find = ({ target }: Event): void => {
      this.wanted = (target as HTMLInputElement).value
      // The map isn't filtered, so whoever types there is brought to the list, where the search
      // has an effect.
      this.listView = true
    }
    // The button names the view it leads to, not the one in sight.
    const below = html`<div class="seek">
      <div class="search">
        ${icon(textSearch)}<input type="search" placeholder="Find a place" aria-label="Find a place" @input=${find}>
      </div>
      <button type="button" class="button upright" @click=${turn}>${icon(listView ? map : list)}<span>${listView ? 'Map' : 'List'}</span></button>
      <button type="button" class="button upright" title="Sync Notifications" @click=${my.syncNotification}>${icon(refresh)}<span>Sync</span></button>
    </div>`
    return this.drawScreen({ title: 'My Places', below, isFilled: true }, this.drawContent())
  }

  private drawContent(): TemplateResult {
    const { my, listView, add } = this
    // The order matters: once places are loaded, neither a further loading nor its failure takes
    // them off the screen. Before that there is either waiting or the failure, with a button to
    // load again.
    if (!my.isLoaded && my.isLoading) return skeletons
    if (!my.isLoaded) return drawFailure(my.errorMessage, my.load)
    if (listView) return this.drawList()
    // Without this function, on a phone, the window of a marker has a short text and an EDIT
    // button instead of the form.
    const form = wide.matches ? (place: PlaceRecord) => this.drawForm(place, true) : undefined
    const button = html`<button type="button" class="button primary round" title="Add New" aria-label="Add New" @click=${add}>${icon(plus)}</button>`
    // A new place without a position has no marker. The notice is all that tells of it, until a
    // position comes or its form is opened.
    const { unsaved } = my.list
    return html`<div class="placesMap">
      ${drawPlacesMap(my, { form, edit: this.edit })}${my.list.mayAdd ? button : nothing}
      ${unsaved && !hasPosition(unsaved) ? html`<p class="notice" role="status">Looking for where you are…</p>` : nothing}
    </div>`
  }

  private drawList(): TemplateResult {
    const { my, wanted, add } = this
    // The open place doesn't depend on the search. On a tablet its form stays beside the list even
    // when its panel is filtered out; on a phone it goes with the panel.
    const { selectedPte, list: places } = my
    const found = places.find(wanted)
    const form = selectedPte && this.drawForm(selectedPte)
    const isFloating = !selectedPte
    const more = html`<button type="button" class="button ${isFloating ? 'primary afloat' : 'addPlace'}" title="Add New" @click=${add}>
      ${icon(plus)} Add New
    </button>`
    // With three places and a search that fits none, there is no such place; with no places at
    // all, there are none yet.
    const none = html`<p class="empty">${icon(mapPin)}<strong>${places.ptes.length ? 'There is no such place' : 'No places yet'}</strong></p>`
    // The key is the record itself, not its pteId: a new place has none until it is saved, and its
    // panel must remain the same element through that.
    return html`<div class="places-page">
      <div class="places-list">
        ${repeat(
          found,
          (place) => place,
          (place) => this.drawPanel(place, wide.matches ? undefined : form),
        )}
        ${found.length ? nothing : none}${places.mayAdd ? more : nothing}
      </div>
      ${wide.matches ? html`<aside class="places-detail">${form ? html`${drawHead(selectedPte)}${form}` : chooseOne}</aside>` : nothing}
    </div>`
  }

  private drawPanel(place: PlaceRecord, form: unknown): TemplateResult {
    const isOpen = place === this.my.selectedPte
    const isActive = place.recStat === 'Y'
    // Only a new place carries the id. An inactive one can't be unfolded, as its button is
    // disabled.
    return html`<section id=${place.pteId ? nothing : 'pteAddPanel'} class="groupBox ${isOpen ? 'open' : ''}">
      <h2 class="groupBoxHeaderPnl">
        <button type="button" class="groupBxTgglBtn" aria-expanded=${isOpen} ?disabled=${!isActive} @click=${() => this.my.setOpenExpansionId(place)}>
          ${drawPlaceMark(place, isOpen)}
          <span class="groupBxHeaderLbl">
            ${place.descr || 'New place'}<small>${place.entityDescr}${isActive ? '' : ' · Inactive'}</small>
            ${this.my.list.isChanged(place) ? notSaved : nothing}
          </span>
          ${icon(chevronDown)}
        </button>
      </h2>
      ${isOpen && form ? html`<div class="groupBoxVPnl">${form}</div>` : nothing}
    </section>`
  }

  /**
   * The record goes in as it is, so that the events name the very object MyPlaces holds. Until the
   * customers are there the form works with an empty list, and a home never shows the banner, as
   * it needs no customer.
   */
  private drawForm(place: PlaceRecord, isOnMap = false): TemplateResult {
    const { my, customers } = this
    // The record is the same after a change: a new copy of its values has the form drawn again.
    return html`${customers.kind === 'failed' && place.entityType === 'C' ? this.drawNoCustomers() : nothing}<pte-detail
      .pte=${place}
      .values=${{ ...place }}
      .pteEntityList=${customers.kind === 'rows' ? customers.rows : []}
      .isOnMap=${isOnMap}
      @pteChange=${({ detail }: CustomEvent<PlaceChange>) => my.change(detail.place, detail.values)}
      @entityChange=${({ detail }: CustomEvent<PlaceRecord>) => my.entityChange(detail)}
      @savePteData=${({ detail }: CustomEvent<PlaceRecord>) => my.savePteData(detail)}
      @deletePteData=${({ detail }: CustomEvent<PlaceRecord>) => my.deletePteData(detail)}
    ></pte-detail>`
  }

  /** Without them no place of a customer can be saved. */
  private drawNoCustomers(): TemplateResult {
    // The banner goes away by itself with the first reply that isn't a failure.
    return html`<p class="banner" role="alert" ${whenBack(this.askForCustomers)}><span>The customers could not be loaded.</span>
      <button type="button" class="button" @click=${this.askForCustomers}>Try again</button></p>`
  }
}

/**
 * The mark is a real element, and one element can't stand in two spots. Asking for the "form" mark
 * leaves the one in the panel where it is.
 */
const drawHead = (place: PlaceRecord): TemplateResult =>
  html`<div class="row">
    ${drawPlaceMark(place, true, 'form')}<span><strong>${place.descr || 'New place'}</strong><small>${place.entityDescr}</small></span>
  </div>`

const notSaved = html`<small><em class="warn">Not saved</em></small>`
const chooseOne = html`<p class="empty">${icon(mapPin)}<strong>Choose a place from the list</strong></p>`
