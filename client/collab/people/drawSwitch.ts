import { html, type TemplateResult } from 'lit'

/** A setting that is on or off. */
export const drawSwitch = (id: string, label: string, isOn: boolean, turn: (isOn: boolean) => void): TemplateResult =>
  html`<div class="field outertglHzPnl"><label class="switch tglHzPnl"><input id=${id} type="checkbox" role="switch" .checked=${isOn}
    @change=${({ currentTarget }: Event) => turn((currentTarget as HTMLInputElement).checked)}><span class="slider"></span></label><label
    class="togglePnlName" for=${id}>${label}</label></div>`
