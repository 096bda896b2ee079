import { html, type TemplateResult } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { type BitMatrix, create } from 'qrcode'

/**
 * A QR code that others scan, as a drawing: sharp on the screen and on paper. It is made once, however often its screen is drawn. `size`: its
 * width in pixels.
 */
export const drawCode = (text: string, size: number): unknown => guard([text], () => makeCode(text, size))

function makeCode(text: string, size: number): TemplateResult {
  const modules = findModules(text)
  if (!modules) return html`<em class="bad">Too long for a code</em>`
  const rows = Array.from({ length: modules.size }, (_, y) => drawRow(modules.data.slice(y * modules.size, (y + 1) * modules.size), y))
  return html`<svg viewBox="0 0 ${modules.size} ${modules.size}" width=${size} height=${size} role="img" aria-label="QR code" shape-rendering="crispEdges">
    <path d=${rows.join('')} />
  </svg>`
}

/** Nothing where the text has more than the largest code can hold: one label then doesn't cost the others. */
function findModules(text: string): BitMatrix | undefined {
  try {
    return create(text, { errorCorrectionLevel: 'M' }).modules
  } catch {
    return undefined
  }
}

/** Dark squares side by side are one bar: single ones would have hairlines between them. */
function drawRow(row: Uint8Array, y: number): string {
  const dark = [...row.join('').matchAll(/1+/g)]
  return dark.map(({ index, 0: { length } }) => `M${index} ${y}h${length}v1h-${length}z`).join('')
}
