/*
 * Draws a battery whose bar grows with `dataPercent`, with the number beside it. The size decides
 * the outer width, from which `fill` reckons the bar in pixels, and two thresholds decide its
 * status class.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { styleMap } from 'lit/directives/style-map.js'
import { HostElement, input } from '../HostElement.ts'

const widths: Record<string, number> = { medium: 75, small: 50 }
/** In pixels: the frame and the cap take so much of the width. */
const frame = 8

/** How full a battery is. */
@customElement('qv-battery')
export class QvBatteryComponent extends HostElement {
  @input('dataPercent', { type: Number }) dataPercent = 70
  @input('batterySize') batterySize = 'large'
  readonly dataPercentLow = 10
  readonly dataPercentMed = 50

  get batteryWidth(): number {
    // A size that isn't listed, "large" among them, is 100 pixels wide.
    return widths[this.batterySize] ?? 100
  }

  getStatus(): '' | 'critical' | 'moderate' {
    const { dataPercent } = this
    // The limits differ: exactly 10 is still critical, while exactly 50 is no longer moderate.
    return dataPercent <= this.dataPercentLow ? 'critical' : dataPercent < this.dataPercentMed ? 'moderate' : ''
  }

  private get fill(): number {
    const { batteryWidth } = this
    // At 70 percent, a medium battery has 0.7 × 75 − 8 = 44.5 pixels. A small one at 10 percent
    // would have 5 − 8 = −3, which becomes 0. What isn't a number counts as 0.
    const wide = ((this.dataPercent || 0) / 100) * batteryWidth - frame
    return Math.min(Math.max(wide, 0), batteryWidth - frame)
  }

  protected override render(): TemplateResult {
    // The number is shown as given: 120 reads "120%", though the bar stops at its full width.
    return html`<span class="battery-status ${this.batterySize}" style=${styleMap({ width: `${this.batteryWidth}px` })}>
        <span class="battery-start ${this.getStatus()}" style=${styleMap({ width: `${this.fill}px` })}></span>
        <span class="battery-end"></span>
      </span>
      <span>${this.dataPercent ?? ''}% </span>`
  }
}
