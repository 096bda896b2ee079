import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { onPage } from '../../../kit/window.ts'
import type { DashboardLinkInfo } from '../../../wire/figures/hosted/dashboards.ts'
import { input } from '../../host/HostElement.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { AssociationOverlayDirective } from '../association/AssociationOverlayDirective.ts'
import './ContentHomeComponent.ts'
import { ContentSandbox, type PreviewedContent } from './ContentSandbox.ts'

/** What a dashboard hands over: the rows, and what it says of this component. */
interface WidgetData {
  data?: unknown
  obj_links?: readonly DashboardLinkInfo[]
  userRights?: unknown
}

/** The documents with which a user may work: all of them, or those that a dashboard shows. */
@customElement('content-library')
export class ContentLibraryComponent extends HostComponent {
  @input(undefined, { attribute: false }) response?: WidgetData
  /** The end of the dashboard; a library that stands alone knows its own. */
  @input(undefined, { attribute: false }) until = this.ended
  readonly sandbox = new ContentSandbox()

  constructor() {
    super()
    const { sandbox } = this
    new AssociationOverlayDirective(sandbox)
    // Files arrive while their user has gone on to another page.
    sandbox.onContentAttached.subscribe(() => {
      if (sandbox.until.aborted) return
      this.emit('onContentAttached')
      if (this.pluginMetadata) void sandbox.loadContentList('DUMMY')
    })
    this.follow(sandbox.onLinksCreation, (links) => this.emit('onLinksCreation', [...(this.response?.obj_links ?? []), ...links]))
    this.follow(sandbox.onFilePreview, (contents) => this.preview(contents))
  }

  /** Only a library that was placed by its name fetches its documents itself. */
  override init(): void {
    if (!this.pluginMetadata) return
    this.sandbox.pluginMetadata = readLoadData(this.pluginMetadata, 'compData')
    void this.sandbox.loadContentList('DUMMY')
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    const { sandbox, response, until } = this
    sandbox.until = until
    if (!changed.has('response')) return
    sandbox.setUserRights(response)
    if (response) sandbox.setReponse(response.data)
  }

  private preview(contents: readonly PreviewedContent[]): void {
    if (this.response) this.emit('onFilePreview', contents)
    else onPage<(contents: readonly PreviewedContent[]) => void>('previewMultipleDocuments')?.(contents)
  }

  protected override render(): TemplateResult {
    return html`<content-home .sandbox=${this.sandbox} .isAlone=${!this.response} @start=${this.init}></content-home>`
  }
}
