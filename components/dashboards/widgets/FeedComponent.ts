/*
 * Hands the rows and the template of a report to dynamic-template and passes its events on as its
 * own. A tap there first tells the row, then the column and value to drill down by.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import '../../host/DynamicTemplate.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { type ComponentData, type Row, rowsIn } from '../data/componentRows.ts'

/** Rows as the dashboard's own template shows them. */
@customElement('feed-component')
export class FeedComponent extends HostElement {
  @input('data', { attribute: false }) reportData?: ComponentData

  protected override render(): TemplateResult {
    const { template = '', data, linkMetadata } = this.reportData ?? {}
    const choose = ({ detail }: CustomEvent<Row>): void => this.emit('onRowSelect', detail)
    // The link data of the report is added here, as the template knows only its rows. What the
    // event itself brings is spread last and wins over a member of the same name.
    const lead = ({ detail }: CustomEvent<object>): void => this.emit('onDrillDown', { linkMetadata, ...detail })
    return html`<dynamic-template class="feedOfRows" template=${template} .context=${rowsIn(data)}
      @onRowSelect=${choose} @onDrillDown=${lead}></dynamic-template>`
  }
}
