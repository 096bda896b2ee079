/*
 * Offers the trial functions first, then draws the sections under their titles into the element
 * `controls`.
 */
import './main.ts'
import { html, render } from 'lit'
import { offerTrialFunctions } from './trial/pageFunctions.ts'
import { sections } from './trial/sections.ts'

offerTrialFunctions()
render(
  Object.entries(sections).map(([title, draw]) => html`<h2 class="list-head">${title}</h2>${draw()}`),
  document.getElementById('controls')!,
)
