import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import '../pivot/PivotGrid.ts'

/** The rows that a page hands over, as a table; it hears which one was tapped. */
@customElement('data-grid')
export class DataGrid extends HostComponent {
  protected override render(): TemplateResult {
    const { data } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { data?: object }
    const given = Array.isArray(data) ? { data } : data
    const select = ({ detail }: CustomEvent): void => this.emit('selected', detail)
    return html`<pivot-grid .reportData=${given} .until=${this.ended} @onRowSelect=${select}></pivot-grid>`
  }
}
