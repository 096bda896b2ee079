import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'
import type { DisplayMetadata, Suggestion } from '../../host/controls/suggestions/suggestions.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { getHostURL } from '../../host/serverAddress.ts'
import '../../host/controls/choices/QVSelectComponent.ts'
import '../../host/controls/entry/QVTextboxComponent.ts'
import '../../host/controls/suggestions/QVAutosuggestComponent.ts'
import '../../host/maps/QVMapComponent.ts'

/** How customers are offered. */
const displayMetadata: DisplayMetadata = {
  suggestMetadata: '<strg_name>  (<locality_descr>)',
  valueFields: 'strg_code',
  chipMetadata: '<strg_name>',
}

/** A change of one place, for the owner of the list. */
export interface PlaceChange {
  place: PlaceRecord
  values: Partial<PlaceRecord>
}

/** The form of a place: whose it is, how it is called, and where it lies. */
@customElement('pte-detail')
export class PteDetailComponent extends HostElement {
  @input(undefined, { attribute: false }) pte!: PlaceRecord
  /** The place with what its user has entered so far. */
  @input(undefined, { attribute: false }) values?: PlaceRecord
  /** The customers. */
  @input(undefined, { attribute: false }) pteEntityList: readonly Record<string, unknown>[] = []
  @input(undefined, { type: Boolean }) largeView = true
  /** On the map of all places it needs none of its own. */
  @input(undefined, { type: Boolean }) isOnMap = false

  /** Whoever placed the form changes the record, and hands it in again. */
  private change(values: Partial<PlaceRecord>): void {
    this.emit('pteChange', { place: this.pte, values } satisfies PlaceChange)
  }

  private readonly chooseType = ({ detail }: CustomEvent<'H' | 'C'>): void => {
    this.change({ entityType: detail })
    this.emit('entityChange', this.pte)
  }

  /** A text that isn't chosen from the list stands for nobody. */
  private readonly typeEntity = ({ detail }: CustomEvent<string>): void => this.change({ entityDescr: detail, entityCode: '', imgUrl: '' })

  private readonly chooseEntity = ({ detail }: CustomEvent<Suggestion>): void => {
    const { displayChipText, value, image } = detail
    this.change({ entityDescr: displayChipText, entityCode: value, imgUrl: image, descr: this.pte.descr || displayChipText })
  }

  protected override render(): TemplateResult {
    const { pte, pteEntityList, largeView, isOnMap } = this
    const locate = ({ detail }: CustomEvent<string>): void => this.change({ geoPos: detail })
    return html`<div class="placeForm">
      <div class="fields">
        <qv-select label="Place of" .qvValue=${pte.entityType} @valueChange=${this.chooseType}>
          <qv-option value="C">Customer</qv-option><qv-option value="H">Home</qv-option>
        </qv-select>
        <qv-autosuggest
          qvPlaceholder="Entity Name"
          placeholder="Entity Name"
          .dataSource=${pteEntityList}
          .displayMetadata=${displayMetadata}
          .qvchipEnable=${false}
          .qvMinlength=${0}
          .chipValue=${pte.entityDescr}
          .qvDisabled=${pte.entityType === 'H'}
          .HOST_URL=${getHostURL()}
          @onSelectionChange=${this.chooseEntity}
          @onChangeValue=${this.typeEntity}
        ></qv-autosuggest>
        <qv-textbox label="Description" maxlength="60" .qvValue=${pte.descr} @valueChange=${({ detail }: CustomEvent<string>) => this.change({ descr: detail })}></qv-textbox>
        ${isOnMap ? nothing : html`<qv-map geoPosition=${pte.geoPos} .largeView=${!largeView} @onLocationChange=${locate}></qv-map>`}
      </div>
      <div class="sheet-foot apart">
        <button type="button" class="button" @click=${() => this.emit('deletePteData', pte)}>Delete</button>
        <button type="button" class="button primary" @click=${() => this.emit('savePteData', pte)}>Save</button><span></span>
      </div>
    </div>`
  }
}
