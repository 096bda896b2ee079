import { html } from 'lit'
import '../host/controls/QVImageComponent.ts'
import '../host/controls/QVLabelComponent.ts'

/** Without the client's page there are no pictures, but initials. */
export const pictures = (): unknown => html`<div class="controls-row">
  <div><qv-label align="top">Thumbnail</qv-label><qv-image refId="Cafe Grünwald" attachType="Image" isThumbnail width="72" height="72"></qv-image></div>
  <div><qv-label align="top">Icon</qv-label><qv-image refId="Cafe Grünwald" attachType="Icon" isThumbnail></qv-image></div>
  <div><qv-label align="top">Small icon</qv-label><qv-image refId="Cafe Grünwald" attachType="Icon" isSmallIcon></qv-image></div>
</div>`
