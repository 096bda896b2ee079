/*
 * Lets the user pick a kind of site choice and turns it into a filter value: a list of codes, or a
 * range with from and to. The kind itself isn't part of the value, so it is worked out from the
 * value once, before the first draw, and afterwards follows the select alone. Changes from the
 * select and from the lookup fields leave through emitValueChg.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { DashboardFilter } from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValue, FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { chooseField } from './chooseField.ts'

/** By the numbers under which pages know them; the middle ones are the user's own. */
const kinds = [
  ['1', 'Chosen sites'],
  ['2', 'Site of my login', 'LOGIN_ID'],
  ['3', 'My financial entity', 'FIN_ENTITY'],
  ['4', 'My facility', 'FACILITY_CODE'],
  ['5', 'Range'],
] as const

/** Sites that are chosen one by one, those from one to another, or one that the user belongs to. */
@customElement('site-picker')
export class SitePickerComponent extends HostElement {
  @input(undefined, { attribute: false }) filterInfo!: DashboardFilter
  @input(undefined, { attribute: false }) value: FilterValue = []
  @input(undefined, { attribute: false }) userInfo: Readonly<Record<string, string>> = {}
  @input(undefined, { attribute: false }) filterExprInput: FilterValues = {}
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /**
   * Not reactive by itself: the redraw after a change of kind comes from the value that is set
   * along with it.
   */
  private selected = '1'

  /**
   * Gives an empty string for kinds 1 and 5, which name no member, and for a member that the user
   * lacks.
   */
  private ownSite(kind: string): string {
    const member = kinds.find(([one]) => one === kind)?.[2]
    return (member && this.userInfo[member]) || ''
  }

  /** The value alone comes back: it tells by which kind of choice it was made. */
  protected override willUpdate(changed: PropertyValues<this>): void {
    // Later values mustn't change the kind: who picks his login's site from the list of chosen
    // sites would otherwise see the select jump to another kind.
    if (this.hasUpdated || !changed.has('value')) return
    const { value } = this
    // One code equal to an own site selects that kind: F1 with FIN_ENTITY F1 gives 3. If two
    // members hold the same code, the earlier kind wins.
    const own = !('from' in value) && value.length === 1 ? kinds.find(([kind]) => this.ownSite(kind) === value[0]) : undefined
    this.selected = 'from' in value ? '5' : (own?.[0] ?? '1')
  }

  private readonly dropDownSelect = ({ target }: Event): void => {
    this.selected = (target as HTMLSelectElement).value
    const own = this.ownSite(this.selected)
    // The former value is dropped at once: kind 2 gives the login's site, 5 a range with both ends
    // empty, and 1 an empty list.
    this.emitValueChg(this.selected === '5' ? { from: '', to: '' } : own ? [own] : [])
  }

  private emitValueChg(value: FilterValue): void {
    this.value = value
    this.emit('valueChange', value)
  }

  protected override render(): TemplateResult {
    const { value, selected, filterInfo: filter, filterExprInput: others, until } = this
    // Kinds that stand for an own site are offered only if the user has one; without
    // FACILITY_CODE, kind 4 is left out.
    const offered = kinds.filter(([kind, , member]) => !member || this.ownSite(kind))
    const common = { filter, isCoded: true, others, until }
    const end = (name: 'from' | 'to', label: string): TemplateResult => {
      const range = 'from' in value ? value : { from: '', to: '' }
      // The other end is kept by the spread. Taking out the chip passes an empty list, which makes
      // this end an empty string.
      const take = ([site = '']: readonly string[]): void => this.emitValueChg({ ...range, [name]: site })
      return chooseField({ ...common, label, isSeveral: false, isHalf: true, values: range[name] ? [range[name]] : [], take })
    }
    const id = `sites_${filter.col_name}`
    return html`<div class="field">
        <select id=${id} @change=${this.dropDownSelect}>
          ${offered.map(([kind, words]) => html`<option value=${kind} .selected=${live(kind === selected)}>${words}${this.ownSite(kind) && ` (${this.ownSite(kind)})`}</option>`)}
        </select>
        <label for=${id}>${filter.col_descr}</label>${icon(chevronDown)}
      </div>
      ${
        selected === '1'
          ? chooseField({
              ...common,
              label: 'Sites',
              isSeveral: filter.multi_opt === '1',
              values: 'from' in value ? [] : value,
              take: (sites) => this.emitValueChg(sites),
            })
          : nothing
      }
      ${selected === '5' ? html`${end('from', 'From site')}${end('to', 'To site')}` : nothing}`
  }
}
