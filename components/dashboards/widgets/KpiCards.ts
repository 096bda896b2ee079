/*
 * Draws one list item for each row of the data, with a coloured upper part from detail and a plain
 * lower part from summary. It keeps no state: everything is worked out anew at each drawing.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { styleMap } from 'lit/directives/style-map.js'
import { HostElement, input } from '../../host/HostElement.ts'
import { rowsIn } from '../data/componentRows.ts'
import { isDark } from './isDark.ts'

/**
 * Both parts share this shape but use color differently: as the background in detail, as the
 * colour of the letters in summary.
 */
interface KeyFigure {
  keyValue?: string | number
  keyName?: string
  color?: string
}

/** Key figures: each on its colour, and below it what it adds up to. */
@customElement('kpi-cards')
export class KpiCards extends HostElement {
  @input(undefined, { attribute: false }) data?: { data?: unknown }

  protected override render(): TemplateResult {
    // A row without detail or summary still gets both paragraphs, with nothing in them. The "dark"
    // class depends on the background, so that the letters can be set off from it.
    const draw = ({ detail = {}, summary = {} }: { detail?: KeyFigure; summary?: KeyFigure }): TemplateResult => html`<li>
      <p class=${detail.color && isDark(detail.color) ? 'dark' : ''} style=${styleMap({ 'background-color': detail.color })}><strong>${detail.keyValue}</strong><small>${detail.keyName}</small></p>
      <p><strong style=${styleMap({ color: summary.color })}>${summary.keyValue}</strong><small>${summary.keyName}</small></p>
    </li>`
    return html`<ul class="kpiCards">${rowsIn(this.data?.data).map(draw)}</ul>`
  }
}
