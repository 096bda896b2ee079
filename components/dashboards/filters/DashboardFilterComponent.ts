import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { FilterParametersService } from './FilterParametersService.ts'
import './FilterScreenComponent.ts'

/** The filters of a dashboard, in a place that its page has for them. The page hears when they are applied. */
@customElement('dashboard-filter')
export class DashboardFilterComponent extends HostComponent {
  protected override render(): TemplateResult {
    const text = (key: 'deviceType' | 'dateFormat' | 'metadataname'): string => String(readLoadData(this.pluginMetadata, key) ?? '')
    return html`<section class="over window searchScope asPlaced">
      <div class="over-head"><h2>${FilterParametersService.filterTitle}</h2></div>
      <div class="over-body">
        <filter-screen
          deviceType=${text('deviceType')}
          dateFormat=${text('dateFormat')}
          metadataName=${text('metadataname')}
          .until=${this.ended}
          @onFilterDone=${({ detail }: CustomEvent) => this.emit('selected', detail)}
        ></filter-screen>
      </div>
    </section>`
  }
}
