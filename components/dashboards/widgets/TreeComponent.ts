import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { debug, errorText } from '../../../kit/log.ts'
import { AssetJsonService } from '../../host/AssetJsonService.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import '../../host/lookups/QVTreeviewComponent.ts'
import { readTree } from '../../host/lookups/readChoices.ts'
import { rowsIn } from '../data/componentRows.ts'

/** Rows with others below them. How one looks may say a file that is called like the type of the component. */
@customElement('tree-component')
export class TreeComponent extends HostElement {
  @input(undefined, { attribute: false }) response?: { data?: unknown; compType?: string }
  /** How items look, by their depth; nothing until that is known. */
  @state() private comphtml?: readonly string[]
  private layoutOf = ''

  protected override willUpdate(changed: PropertyValues<this>): void {
    const { compType = '' } = this.response ?? {}
    if (!changed.has('response') || compType === this.layoutOf) return
    this.layoutOf = compType
    void this.loadLayouts(compType)
  }

  /** Without templates each item shows its name. */
  private async loadLayouts(compType: string): Promise<void> {
    const layouts = await AssetJsonService.getJsonData(compType).catch((error) => debug(() => `${compType}.json: ${errorText(error)}`))
    if (compType === this.layoutOf) this.comphtml = Array.isArray(layouts) ? layouts.map(String) : []
  }

  protected override render(): TemplateResult {
    return html`<div class="pophelp-list-container">
      ${
        this.comphtml
          ? html`<qv-treeview readOnly itemTemplate="multi-key-expand" .itemTemplates=${this.comphtml} .items=${this.items}></qv-treeview>`
          : nothing
      }
    </div>`
  }

  /** Made once, or each drawing would close what stands open. */
  private made?: { of: unknown; items: ReturnType<typeof readTree> }
  private get items(): ReturnType<typeof readTree> {
    const rows = this.response?.data
    if (this.made?.of !== rows) this.made = { of: rows, items: readTree(rowsIn(rows)) }
    return this.made!.items
  }
}
