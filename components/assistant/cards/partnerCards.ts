/*
 * Draws the cards of customers, suppliers and strategic customers as tables. Each drawing function
 * reads its columns through a local `at`, which trims them, and hands the text to small row
 * helpers. Those answer empty text with lit's `nothing`, so a card has no rows for values that the
 * record lacks. The exceptions are the rank and the terms of a customer, where dashes stand in for
 * what is missing.
 */
import { html, nothing, type TemplateResult } from 'lit'
import ban from 'lucide-static/icons/ban.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { leaveOut } from '../../host/fallBackTo.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { type CardRecord, textOf } from './listCards.ts'

/**
 * What a helper gives back may always be placed in a template: `nothing` draws nothing there, and
 * as an attribute's whole value it takes the attribute away.
 */
type Cell = TemplateResult | typeof nothing

/** A value with its name before it; a missing one has no line. */
const line = (label: string, value: string, style = ''): Cell =>
  value ? html`<tr class=${style || nothing}><th>${label}</th><td class="alignRight amount highlight">${value}</td></tr>` : nothing
/**
 * A value without a name, across both columns.
 */
const whole = (value: string): Cell => (value ? html`<tr><td class="tdClass highlight" colspan="2">${value}</td></tr>` : nothing)
/**
 * Like `whole`, but its cell takes a style of its own and can go without the highlight.
 */
const left = (value: string, style = 'tdDivLft1', isPlain = false): Cell =>
  value ? html`<tr><td class="${style} ${isPlain ? 'plain' : 'highlight'}" colspan="2">${value}</td></tr>` : nothing

/** Several values below one name. */
const together = (label: string, values: readonly string[]): Cell | Cell[] =>
  values.some(Boolean) ? [html`<small>${label}</small>`, ...values.filter(Boolean).map((value) => html`<div>${value}</div>`)] : nothing

/** What a customer is, has ordered and owes. */
function drawCustomer(record: CardRecord): TemplateResult {
  const at = (column: string): string => textOf(record, column).trim()
  // The currency follows only where there is an amount, so a missing one stays empty and its line
  // is left out. 250 with EUR gives '250 EUR', and without a currency '250'. A zero is text by now
  // and counts as a value: '0 EUR' is shown.
  const amount = (column: string): string => at(column) && `${at(column)} ${at('CURR_CODE')}`.trim()
  // Terms and sales share one row. It is drawn as soon as one of these four has a value, and
  // `together` leaves the other cell empty; with none of them the row is a single dash.
  const terms = [at('CRTERM_DESC'), at('DLVTERM_DESC')]
  const sales = [at('SP_NAME'), at('SALES_EMAIL')]
  const image = at('img_path')
  // The banner stands above the table and comes for 'y' as well as 'Y'; any other value, or none,
  // leaves it out.
  return html`${at('BLACK_LISTED').toUpperCase() === 'Y' ? html`<p class="banner">${icon(ban)} BLACK LISTED</p>` : nothing}
    <table class="table">
      <tr class="name">
        <td class="tdDivLft1 highlight">${at('CUST_NAME')}</td>
        <td class="alignRight amount">${image ? html`<img src=${belowServer(image)} width="30" alt="Email" @error=${leaveOut} />` : nothing}</td>
      </tr>
      <tr>
        <td class="tdDivLft1 highlight">${at('CONTACT_NAME')}</td>
        ${at('RANK') ? html`<td class="alignRight amount highlight">RANK # ${at('RANK')}</td>` : html`<td class="alignRight amount plain">RANK # ---</td>`}
      </tr>
      ${line('Tax number', at('GST_TAX_REG'))}${line('Phone', at('CONTACT'))}${line('Mail', at('EMAIL_ADDR'))}
      ${line('Ordered till date', at('TOTAL_ORDER_TILL_DATE'))}${line('Paid', amount('PAY_AMOUNT'))}${line('Open orders', at('OPENORDERS'))}
      ${
        [...terms, ...sales].some(Boolean)
          ? html`<tr><td class="tdDivLft1 highlight">${together('Terms', terms)}</td><td class="alignRight amount highlight">${together('Sales', sales)}</td></tr>`
          : html`<tr><td class="tdClass" colspan="2"> - </td></tr>`
      }
      ${line('Due till date', amount('DUE_AMOUNT_TILL_DATE'), 'due')}${line('Credit limit', amount('CREDIT_LMT'))}
      ${line('Delivery wave', at('WAVE_TYPE'))}
    </table>`
}

/** A further telephone counts only behind the first. */
function phonesOf(record: CardRecord): string[] {
  // Trimmed first, because the search for the first gap looks for text that is exactly empty.
  const phones = ['TELE1', 'TELE2', 'TELE3'].map((column) => textOf(record, column).trim())
  // Everything from the first gap on is dropped: '11', '', '33' gives only '11', and an empty
  // first number gives no phones at all, even if the others are filled.
  const missing = phones.indexOf('')
  return missing < 0 ? phones : phones.slice(0, missing)
}

function drawSupplier(record: CardRecord): TemplateResult {
  const at = (column: string): string => textOf(record, column).trim()
  const phones = phonesOf(record)
  // A comma follows every number but the last, so a single one has none.
  const lines = phones.map((phone, place) => html`<div>${phone}${place < phones.length - 1 ? ',' : ''}</div>`)
  return html`<table class="table">
    ${line('Type', at('SUPP_TYPE'))}${line('Tax number', at('TAX_REG_2'))}
    ${['ADDR1', 'ADDR2', 'ADDR3', 'CITY', 'COUNTRY_DESCR'].map((column) => whole(at(column)))}
    ${phones.length ? html`<tr><th>Phone</th><td class="alignRight amount highlight">${lines}</td></tr>` : nothing}
    ${line('Mail', at('EMAIL_ADDR'))}${line('PAN', at('PAN_NO'))}${line('Station', at('STATION_DESCR'))}
    ${whole(at('CR_TERM_DESCR'))}${whole(at('DLV_TERM_DESCR'))}
  </table>`
}

/**
 * Code and name are highlighted; the address lines pass `isPlain` and are not.
 */
function drawStrategicCustomer(record: CardRecord): TemplateResult {
  const at = (column: string): string => textOf(record, column).trim()
  return html`<table class="table">
    ${left(at('SC_CODE'), 'tdDivLft')}${left(at('SC_NAME'), 'tdDivLft')}
    ${['ADDR1', 'ADDR2', 'ADDR3'].map((column) => left(at(column), 'tdDivLft1', true))}
    ${line('Mobile', at('MOBILE_NO'))}${line('Mail', at('EMAIL_ADDR'))}
  </table>`
}

/** Cards of those with whom the company does business. */
export const partnerCards = { customer: drawCustomer, supplier: drawSupplier, 'strg-customer': drawStrategicCustomer }
