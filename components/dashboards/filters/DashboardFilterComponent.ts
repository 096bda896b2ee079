import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { FilterParametersService } from './FilterParametersService.ts'
import './FilterScreenComponent.ts'

/** The filters of a dashboard, in a place that its page has for them. The page hears when they are applied. */
@customElement('dashboard-filter')
export class DashboardFilterComponent extends HostComponent {
  /** A page may show the filters of several dashboards. */
  protected override willUpdate(): void {
    this.pluginId = `dashboard-filter_${this.#read('metadataname')}`
  }

  #read = (key: 'deviceType' | 'dateFormat' | 'metadataname'): string => String(readLoadData(this.pluginMetadata, key) ?? '')

  protected override render(): TemplateResult {
    return html`<section class="over window searchScope asPlaced">
      <div class="over-head"><h2>${FilterParametersService.filterTitle}</h2></div>
      <div class="over-body">
        <filter-screen
          deviceType=${this.#read('deviceType')}
          dateFormat=${this.#read('dateFormat')}
          metadataName=${this.#read('metadataname')}
          .until=${this.ended}
          @onFilterDone=${({ detail }: CustomEvent) => this.emit('selected', detail)}
        ></filter-screen>
      </div>
    </section>`
  }
}
