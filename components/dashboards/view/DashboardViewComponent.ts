/*
 * Draws one component for each configuration of a view and hands all of them the same filters,
 * `since` and `until`. Each gets its own data source, looked up in the metadata. A row chosen in a
 * component is remembered here by its element, and a link pressed in the footer reads the row from
 * that element at that moment.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import type {
  ComponentConfig,
  DashboardDatasource,
  DashboardLinkInfo,
  DashboardMetadata,
  DashboardView,
} from '../../../wire/figures/hosted/dashboards.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import type { DrillDownRequest } from '../data/DrillDownRequest.ts'
import type { DashboardComponent } from './DashboardComponent.ts'
import './DashboardComponent.ts'
import { drawLinks } from './drawLinks.ts'
import { performLinkAction } from './links.ts'

/** A component may have a file of its own. */
function sourceOf({ filename, datasourceId: id }: ComponentConfig, { datasource }: DashboardMetadata): DashboardDatasource | undefined {
  // A file name wins over the id. An id that the metadata don't have themselves gives undefined;
  // `hasOwn` keeps a name such as 'constructor' from finding something inherited.
  if (filename) return { type: 'servlet', value: filename }
  return Object.hasOwn(datasource, id) ? datasource[id] : undefined
}

/** The components of a view side by side, and its links, which start from the row that was chosen last in any of them. */
@customElement('dashboard-view')
export class DashboardViewComponent extends HostElement {
  @input(undefined, { attribute: false }) view!: DashboardView
  @input(undefined, { attribute: false }) metadata!: DashboardMetadata
  @input(undefined, { attribute: false }) filters: FilterValues = {}
  @input(undefined, { attribute: false }) isDefault = false
  /**
   * The tap that opened this view, where it stands in a drill-down; a dashboard of its own leaves
   * it out.
   */
  @input(undefined, { attribute: false }) filterInfo?: DrillDownRequest
  @input(undefined, { attribute: false }) since = 0
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /** Where a row was chosen last. */
  private selected?: DashboardComponent

  private readonly perform = (link: DashboardLinkInfo): void => {
    // Another view may have taken its place.
    const { feedData: row, compConfig = this.view.components[0] } = this.selected?.isConnected ? this.selected : {}
    // Without a chosen component that is still in the page, `row` is undefined and the first
    // component lends its name; a view with no components gives an empty one.
    void performLinkAction(link, { objName: compConfig?.obj_name ?? '', row, data: this.view.components, until: this.until })
  }

  /**
   * `repeat` goes by the configuration object: the same object keeps its element, and with it the
   * chosen row, while an equal copy would get a new element.
   */
  protected override render(): TemplateResult {
    const { view, metadata, filters, isDefault, filterInfo, since, until } = this
    const draw = (config: ComponentConfig): TemplateResult =>
      html`<dashboard-component
        .compConfig=${config}
        .source=${sourceOf(config, metadata)}
        .filters=${filters}
        .isDefault=${isDefault}
        .filterInfo=${filterInfo}
        .since=${since}
        .until=${until}
        @onRowSelect=${({ currentTarget }: Event) => {
          this.selected = currentTarget as DashboardComponent
        }}
      ></dashboard-component>`
    // `nothing` comes back for a view without links, and then the footer is left out as well.
    const links = drawLinks(view.links, this.perform, until)
    return html`<div class="cards">
      ${repeat(view.components, (config) => config, draw)}${links === nothing ? nothing : html`<footer class="linksOfView">${links}</footer>`}
    </div>`
  }
}
