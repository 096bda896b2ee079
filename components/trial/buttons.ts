/*
 * Draws buttons, toggle buttons and links side by side in their variants: first without a
 * `uxDesign`, then under "Plain" with UX1 or UX2. The component imports carry no names because
 * they are needed for their effect, which is to define the elements; without them the tags would
 * stay unknown to the browser.
 */
import { html } from 'lit'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../kit/icon.ts'
import '../host/controls/QVButtonComponent.ts'
import '../host/controls/QVLinkComponent.ts'
import '../host/controls/QVToggleButtonComponent.ts'

/**
 * Flags such as `qvDisabled` are bare attributes here, so an element receives an empty string for
 * them, not `true`.
 */
export const buttons = (): unknown => html`<div class="controls-row">
    <qv-button>Send</qv-button><qv-button appearance="simple">Later</qv-button><qv-button appearance="icon">print</qv-button>
    <qv-button appearance="fab" aria-label="New">${icon(plus)}</qv-button><qv-button appearance="minifab" aria-label="New">${icon(plus)}</qv-button>
    <qv-button qvDisabled>Closed</qv-button>
  </div>
  <div class="controls-row">
    <qv-toggle-button qvChecked>Cooled</qv-toggle-button><qv-toggle-button>Frozen</qv-toggle-button><qv-toggle-button qvDisabled>Fresh</qv-toggle-button>
    <qv-link link="../">Price list</qv-link><qv-link link="../" qvDisabled>Offers</qv-link>
    <qv-link role="button" link="../">Order</qv-link><qv-link role="button" link="../" qvDisabled>Return</qv-link>
  </div>
  <h3 class="list-head">Plain</h3>
  <div class="controls-row">
    <qv-button uxDesign="UX1">Send</qv-button><qv-button uxDesign="UX2" qvDisabled>Closed</qv-button>
    <qv-toggle-button uxDesign="UX1" qvChecked>Cooled</qv-toggle-button>
    <qv-link uxDesign="UX1" link="../">Price list</qv-link><qv-link uxDesign="UX1" link="../" qvDisabled>Offers</qv-link>
    <qv-link uxDesign="UX1" role="button" link="../">Order</qv-link><qv-link uxDesign="UX1" role="button" link="../" qvDisabled>Return</qv-link>
  </div>`
