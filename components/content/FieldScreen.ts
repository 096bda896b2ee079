import { html, nothing, type TemplateResult } from 'lit'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import { icon } from '../../kit/icon.ts'
import { HostComponent } from '../host/mounting/HostComponent.ts'
import { readLoadData } from '../host/mounting/PluginConfig.ts'

interface Bars {
  title: string
  /** On the right of the title. */
  action?: unknown
  /** Below the title, where it stays in sight. */
  below?: unknown
  /** Its main button, between the way out and what else can be done. */
  foot?: unknown
  /** The way out stands in the foot. */
  hidesBack?: boolean
  /** It is as high as the window, and its parts scroll for themselves. */
  isFilled?: boolean
}

/** A screen with bars of its own. In a page of the client they stand in the place of the page's header. */
export abstract class FieldScreen extends HostComponent {
  /** Where "Back" leads, also that of the phone. A screen that has come further goes to what it has shown before. */
  goBack(): void {
    this.leave()
  }

  /** Back to the page from which it was opened. */
  protected leave(): void {
    this.emit('selected', { id: 'left' })
  }

  /** Where a popup has the screen, the way out is the popup's. */
  private get isPage(): boolean {
    const { showHeader } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { showHeader?: unknown }
    return String(showHeader) === 'true'
  }

  protected drawScreen({ title, action, below, foot, hidesBack, isFilled }: Bars, content: unknown): TemplateResult {
    const back = html`<button type="button" class="button backButton" aria-label="Back" @click=${() => this.goBack()}>${icon(chevronLeft)}</button>`
    return html`<div class="fieldScreen ${isFilled ? 'filled' : ''}">
      <header class="outerHeader">
        <div class="header three-columns">
          ${this.isPage && !hidesBack ? back : html`<span></span>`}<h1 class="titleLabel">${title}</h1>${action ?? html`<span></span>`}
        </div>
        ${below ? html`<div class="subheader">${below}</div>` : nothing}
      </header>
      <div class="fieldContents">${content}</div>
      ${foot ? html`<footer class="outerFooter"><div class="footer three-columns spaced">${foot}</div></footer>` : nothing}
    </div>`
  }
}
