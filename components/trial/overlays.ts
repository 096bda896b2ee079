/*
 * Offers three buttons that open the same list of days, each in another place, and a fourth that
 * asks a question and then tells what was answered.
 */
import { html } from 'lit'
import { askUser, tellUser } from '../host/messages.ts'
import { openOver, type Place } from '../host/openOver.ts'

const days = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday']

/**
 * The handlers name close before it has a value, which works because they run on a click, after
 * openOver has returned. Nothing aborts the signal, as its controller isn't kept.
 */
function open(place: Place): void {
  const close = openOver(place, {
    title: 'Delivery days',
    content: html`<div class="list">${days.map((day) => html`<button class="row short" @click=${() => close()}>${day}</button>`)}</div>`,
    foot: html`<button class="button primary" @click=${() => close()}>Done</button>`,
    until: new AbortController().signal,
  })
}

async function question(): Promise<void> {
  const isSure = await askUser('Delivery days', 'Are you sure you want to change them?', { yes: 'CHANGE', no: 'KEEP' })
  await tellUser(isSure ? 'Changed.' : 'Kept.')
}

/** The ways in which things open over the page. */
export const overlays = (): unknown => html`<div class="controls-row">
  <button class="button" @click=${() => open('edge')}>At the edge</button>
  <button class="button" @click=${() => open('window')}>Over the window</button>
  <button class="button" @click=${({ currentTarget }: Event) => open({ beside: currentTarget as Element, width: 320 })}>Beside its button</button>
  <button class="button" @click=${question}>A question</button>
</div>`
