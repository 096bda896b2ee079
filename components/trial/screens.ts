import { html } from 'lit'
import { onPage } from '../../kit/window.ts'
import { contents } from '../contents.ts'

const show = (name: string): void => onPage<(container: string, name: string) => void>('loadComponent')?.('appContainer', name)

/** All that pages place by its name; it comes below. */
export const screens = (): unknown =>
  html`<div class="controls-row">
    ${Object.keys(contents).map((name) => html`<button class="button" @click=${() => show(name)}>${name}</button>`)}
  </div>`
