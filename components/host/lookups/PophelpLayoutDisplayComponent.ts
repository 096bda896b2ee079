/*
 * Fills a template with the values of one row and marks the typed words in the result. Each render
 * builds the nodes anew, so marks of an earlier search don't linger.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { markWords } from '../../../kit/texts/markWords.ts'
import { readWords } from '../../../kit/texts/plainText.ts'
import { HostElement, input } from '../HostElement.ts'
import { fillLayout } from './fillLayout.ts'

/** A row as its list's layout shows it. */
@customElement('pophelp-layout-display')
export class PophelpLayoutDisplayComponent extends HostElement {
  @input(undefined, { attribute: false }) detailJson: Readonly<Record<string, unknown>> = {}
  @input() templateLayout = ''
  /** What the user looks for. */
  @input() searchValue = ''

  protected override render(): TemplateResult {
    const drawn = fillLayout(this.templateLayout, this.detailJson)
    // Changes the nodes of `drawn` in place, so it must run between filling and drawing.
    markWords(drawn, readWords(this.searchValue))
    return html`<span>${drawn}</span>`
  }
}
