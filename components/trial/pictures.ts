import { html } from 'lit'
import '../host/controls/QVImageComponent.ts'
import '../host/controls/QVLabelComponent.ts'
import '../host/controls/QVProgressRing.ts'
import '../host/controls/QvBatteryComponent.ts'

/** Without the client's page there are no pictures, but initials. */
export const pictures = (): unknown => html`<div class="controls-row">
  <div><qv-label align="top">Thumbnail</qv-label><qv-image refId="Cafe Grünwald" attachType="Image" isThumbnail width="72" height="72"></qv-image></div>
  <div><qv-label align="top">Icon</qv-label><qv-image refId="Cafe Grünwald" attachType="Icon" isThumbnail></qv-image></div>
  <div><qv-label align="top">Small icon</qv-label><qv-image refId="Cafe Grünwald" attachType="Icon" isSmallIcon></qv-image></div>
  <qv-battery></qv-battery><qv-battery batterySize="medium" dataPercent="35"></qv-battery><qv-battery batterySize="small" dataPercent="100"></qv-battery>
  <qv-battery batterySize="small" dataPercent="8"></qv-battery><qv-progress-ring value="7.6" tone="warn"></qv-progress-ring>
</div>`
