/*
 * Offers a button for each sample lookup, on the page and again in a popup at the edge. A button
 * opens its lookup; what is chosen there is shown beside the buttons and remembered by name for
 * the next opening.
 */
import { html, render } from 'lit'
import { openPophelp } from '../host/lookups/openPophelp.ts'
import { openOver } from '../host/openOver.ts'
import { customers } from './entries.ts'

/**
 * One signal for all lookups and the popup; nothing aborts it, so they stay until they are closed.
 */
const until = new AbortController().signal
const stock = '<strong>{{value}}</strong><small>{{id}}</small>'
const employees = { value: 'emp_code', template: '<strong>{{empname}}</strong><small>{{designation}}</small>' }

/**
 * The keys are the buttons' texts and also the keys of `chosen`.
 */
const lookups = {
  'Several wines': { dataSource: 'all_wines', filterName: 'Wines', multi_opt: '1', layout: stock },
  'One wine': { dataSource: 'all_wines', filterName: 'Wines', multi_opt: '0' },
  Preserves: { dataSource: 'items_of_category', filterName: 'Preserves', filterExprInput: { '1.category': 'Preserves' } },
  Customers: { dataSource: customers, filterName: 'Customers' },
  Employees: { dataSource: 'employees', filterName: 'Employees', layout: employees },
  'A list that isn’t there': { dataSource: 'none', filterName: 'Nothing' },
}

/** What was chosen last is chosen when the lookup opens again. */
const chosen = new Map<string, readonly string[]>()

function open(name: keyof typeof lookups, said: Element): void {
  const choose = (values: readonly string[]): void => {
    chosen.set(name, values)
    said.textContent = values.join(', ')
  }
  // On the first opening `filterValue` is undefined, as nothing is remembered yet.
  openPophelp({ ...lookups[name], filterValue: chosen.get(name), choose, until })
}

const draw = (): unknown => {
  // Made once per drawing, so page and popup write into lines of their own, though they share
  // `chosen`.
  const said = document.createElement('p')
  said.ariaLive = 'polite'
  const names = Object.keys(lookups) as (keyof typeof lookups)[]
  return html`<div class="controls-row">${names.map((name) => html`<button class="button" @click=${() => open(name, said)}>${name}</button>`)}${said}</div>`
}

const openPopup = (): void => {
  const content = document.createElement('div')
  render(draw(), content)
  openOver('edge', { title: 'Filter', content, until })
}

export const lookupSection = (): unknown =>
  html`${draw()}<div class="controls-row"><button class="button" @click=${openPopup}>From a popup</button></div>`
