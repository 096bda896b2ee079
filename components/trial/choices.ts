/*
 * Draws a select, checkboxes and radio buttons by one template, first for UX3 and then, under
 * "Plain", for UX1.
 */
import { html } from 'lit'
import '../host/controls/choices/QVCheckboxComponent.ts'
import '../host/controls/choices/QVRadioGroupComponent.ts'
import '../host/controls/choices/QVSelectComponent.ts'

/**
 * The design goes to the elements and also picks the box around the select: 'fields' for UX3,
 * 'controls-row' for anything else. The group's `value` is the `qvValue` of its first button;
 * rename both together.
 */
const draw = (design: string): unknown => html`<div class=${design === 'UX3' ? 'fields' : 'controls-row'}>
    <qv-select uxDesign=${design} label="Kind" value="R">
      <qv-option value="R">Restaurant</qv-option><qv-option value="S">Shop</qv-option><qv-option value="K" disabled>Kiosk</qv-option>
    </qv-select>
  </div>
  <div class="list controls">
    <qv-checkbox uxDesign=${design} qvIndeterminate>Select All</qv-checkbox>
    <qv-checkbox uxDesign=${design} qvChecked>Cooled goods</qv-checkbox>
    <qv-checkbox uxDesign=${design}>Frozen goods</qv-checkbox>
    <qv-radio-group value="this" label="Week">
      <qv-radio-button uxDesign=${design} qvValue="this">This week</qv-radio-button>
      <qv-radio-button uxDesign=${design} qvValue="next">Next week</qv-radio-button>
      <qv-radio-button uxDesign=${design} qvValue="none" qvDisabled>Not offered here</qv-radio-button>
    </qv-radio-group>
  </div>`

export const choices = (): unknown => html`${draw('UX3')}<h3 class="list-head">Plain</h3>${draw('UX1')}`
