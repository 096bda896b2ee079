import { html } from 'lit'
import '../host/controls/QVButtonComponent.ts'

export const buttons = (): unknown => html`<div class="controls-row">
    <qv-button>Send</qv-button><qv-button appearance="simple">Later</qv-button><qv-button appearance="icon">print</qv-button>
    <qv-button appearance="fab">+</qv-button><qv-button appearance="minifab">+</qv-button><qv-button qvDisabled>Closed</qv-button>
  </div>
  <div class="controls-row"><qv-button uxDesign="UX1">Plain</qv-button><qv-button uxDesign="UX2" qvDisabled>Plain, closed</qv-button></div>`
