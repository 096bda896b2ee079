import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import { text } from '../texts.ts'

/** The on/off switch has its state in words beside it. */
export type Look = 'switch' | 'switchOnOff'

interface Toggle {
  look: Look
  /** The whole name of its field: "Detail1.1.newsletter". */
  name: string
  value: string
  isLocked: boolean
  /** "slider-orange" for the orange look. */
  colour?: string
}
/** How it tells of a change: to its field, or to the page by the functions that its markup names. */
interface Told {
  change?: (isOn: boolean) => void
  onchange?: string
}

/** Whatever isn't "Y" is off. */
export const readToggle = (value: string): 'Y' | 'N' => (value === 'Y' ? 'Y' : 'N')

const lastPart = (name: string): string => name.slice(name.lastIndexOf('.') + 1)
export const toggleId = (look: Look, name: string): string => `${look === 'switch' ? name : lastPart(name)}.value`

export function drawToggle({ look, name, value, isLocked, colour }: Toggle, { change, onchange }: Told): TemplateResult {
  const slider = look === 'switch' ? 'slider' : 'sliderOnOff'
  const isOn = readToggle(value) === 'Y'
  return html`<label class=${look} data-on=${text.on} data-off=${text.off}><input id=${toggleId(look, name)} type="checkbox" class="textBox1"
    value=${readToggle(value)} fieldid=${change ? name : nothing} title=${onchange && !isLocked ? name : nothing}
    ?checked=${isOn} .checked=${live(isOn)} ?disabled=${isLocked} onchange=${isLocked ? nothing : (onchange ?? nothing)}
    @change=${({ target }: Event) => change?.((target as HTMLInputElement).checked)}><span
    class="${slider}${colour === 'slider-orange' ? ` ${slider}-orange` : ''} round"></span></label>`
}
