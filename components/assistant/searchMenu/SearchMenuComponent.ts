import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { onPage } from '../../../kit/window.ts'
import type { Scope } from '../../../rules/Scope.ts'
import type { SavedFilter } from '../../../wire/search/objectSearch.ts'
import { drawFailure, spinner } from '../../host/drawWaiting.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { applDateFormat } from '../../host/window.ts'
import { drawSelect } from './drawValue.ts'
import './HomePagePopupPanelComponent.ts'
import type { ViewData } from './MenuSearch.ts'

/** An object whose records can be looked for. */
interface Searched {
  name: string
  title: string
}

/** Whoever looks for records says here which ones: of an object that the page names, or that he chooses. */
@customElement('app-search-menu')
export class SearchMenuComponent extends HostComponent {
  /** Several search menus may stand on one page. */
  private readonly randomNo = Math.floor(Math.random() * 1e9)
  /** Nothing while they are on their way, or where the page has named the object. */
  @state() private objects?: readonly Searched[]
  @state() private objName = ''

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('pluginMetadata')) return
    const given = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { objName?: string; data?: { objName?: string } }
    this.objName = given.objName ?? given.data?.objName ?? ''
    if (!this.objName) void this.loadObjects()
  }

  /** The client around the component knows the menus of its user. */
  private readonly loadObjects = async (): Promise<void> => {
    this.objects = undefined
    this.objects = (await onPage<() => Promise<readonly Searched[]>>('searchedObjects')?.()) ?? []
  }

  protected override render(): TemplateResult {
    const { objects, objName, ended } = this
    const choice = this.drawChoice()
    return html`<div id="Search_Menu${this.randomNo}" class="Search_Menu_Container">
      ${
        objName
          ? html`<home-page-popuppanel objName=${objName} dateFormat=${applDateFormat('dd-MMM-yyyy')} .choice=${choice} .until=${ended}
              @search=${this.viewData}></home-page-popuppanel>`
          : objects?.length
            ? html`<div class="fields">${choice}</div><p class="empty">What are you looking for?</p>`
            : this.drawNone()
      }
    </div>`
  }

  private drawChoice(): TemplateResult | undefined {
    const { objects, objName } = this
    if (!objects?.length) return undefined
    const choose = (name: string): void => {
      this.objName = name
    }
    const options = objects.map(({ name, title }) => [name, title] as const)
    return drawSelect({ id: `searchedObject${this.randomNo}`, label: 'Search in', options, value: objName, choose })
  }

  private drawNone(): TemplateResult {
    if (!this.objects) return spinner
    return drawFailure('There is nothing to search in', this.loadObjects)
  }

  /** The page hears what is looked for, and the client opens the list. */
  private readonly viewData = ({ detail }: CustomEvent<Found>): void => {
    const { object, scope, filters, data } = detail
    this.emit('selected', data)
    onPage<(object: string, search: Pick<Found, 'scope' | 'filters'>) => void>('openSearchedList')?.(object, { scope, filters })
  }
}

interface Found {
  object: string
  scope: Scope
  /** Filters that the user has written himself. */
  filters: readonly SavedFilter[]
  data: ViewData
}
