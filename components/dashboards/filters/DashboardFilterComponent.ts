import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { PluginConfig } from '../../host/mounting/PluginConfig.ts'
import { FilterParametersService } from './FilterParametersService.ts'
import './FilterScreenComponent.ts'

/** The filters of a dashboard, in a place that its page has for them. The page hears when they are applied. */
@customElement('dashboard-filter')
export class DashboardFilterComponent extends HostComponent {
  private text(name: string): string {
    const data = this.pluginMetadata
    return String((data instanceof PluginConfig ? data.get(name) : (data as unknown as Record<string, unknown>)[name]) ?? '')
  }

  protected override render(): TemplateResult {
    return html`<section class="over window searchScope asPlaced">
      <div class="over-head"><h2>${FilterParametersService.filterTitle}</h2></div>
      <div class="over-body">
        <filter-screen
          deviceType=${this.text('deviceType')}
          dateFormat=${this.text('dateFormat')}
          metadataName=${this.text('metadataname')}
          .until=${this.ended}
          @onFilterDone=${({ detail }: CustomEvent) => this.emit('selected', detail)}
        ></filter-screen>
      </div>
    </section>`
  }
}
