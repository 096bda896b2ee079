import { customElement } from 'lit/decorators.js'
import { HostElement, input } from './HostElement.ts'
import { fillLayout } from './lookups/fillLayout.ts'

type Row = Readonly<Record<string, unknown>>

/** Markup that comes with the data: the template once for each row. What has `drilldown="REGION"` in it leads behind that value of its row. */
@customElement('dynamic-template')
export class DynamicTemplate extends HostElement {
  @input('template') template = ''
  @input(undefined, { attribute: false }) context: readonly Row[] | Row = []

  protected override render(): unknown {
    return [this.context].flat().map((row) => this.fill(row as Row))
  }

  private fill(row: Row): DocumentFragment {
    const filled = fillLayout(this.template, row, '')
    for (const element of filled.querySelectorAll<HTMLElement>('[drilldown]')) {
      const column = element.getAttribute('drilldown')!
      element.role ??= 'button'
      element.tabIndex = 0
      const lead = (): void => {
        this.emit('onRowSelect', row)
        this.emit('onDrillDown', { column, value: row[column] })
      }
      element.addEventListener('click', lead)
      element.addEventListener('keydown', ({ key }) => key === 'Enter' && lead())
    }
    return filled
  }
}
