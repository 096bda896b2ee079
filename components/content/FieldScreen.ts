import type { TemplateResult } from 'lit'
import { HostComponent } from '../host/mounting/HostComponent.ts'
import { readLoadData } from '../host/mounting/PluginConfig.ts'
import { type Bars, drawScreen } from './drawScreen.ts'

/** A screen with bars of its own. In a page of the client they stand in the place of the page's header. */
export abstract class FieldScreen extends HostComponent {
  /** Where a popup has the screen, the way out is the popup's. */
  private get isPage(): boolean {
    const { showHeader } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { showHeader?: unknown }
    return String(showHeader) === 'true'
  }

  protected drawScreen(bars: Omit<Bars, 'back'>, content: unknown): TemplateResult {
    return drawScreen({ ...bars, back: this.isPage ? () => this.goBack() : undefined }, content)
  }
}
