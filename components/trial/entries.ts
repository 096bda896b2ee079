/*
 * Draws the entry fields with sample values, first without a `uxDesign`, then a shorter row for
 * UX1 and for UX2. The suggestion fields get their choices in two ways: from the list of
 * colleagues here, or from a server address, which is exported because the lookups use it too.
 */
import { html } from 'lit'
import '../host/controls/dates/QVDatePickerComponent.ts'
import '../host/controls/dates/QVYearPickerComponent.ts'
import { QVEmailComponent } from '../host/controls/entry/QVEmailComponent.ts'
import '../host/controls/entry/QVErrorListComponent.ts'
import '../host/controls/entry/QVNumberComponent.ts'
import '../host/controls/entry/QVPasswordComponent.ts'
import '../host/controls/entry/QVPhoneComponent.ts'
import '../host/controls/entry/QVTextareaComponent.ts'
import '../host/controls/entry/QVTextboxComponent.ts'
import '../host/controls/suggestions/QVAutosuggestComponent.ts'
import '../host/controls/time/QVTimePickerComponent.ts'

/**
 * The names and places have letters such as ø, Å and é, for searching with and without them. E2
 * alone has an image, and E5 alone a workplace without a town.
 */
const colleagues = [
  { code: 'E1', name: 'Jørgen Holm', work: 'Warehouse, Århus' },
  { code: 'E2', name: 'Bjørn Aas', work: 'Driver, Bergen', image: '/none.png' },
  { code: 'E3', name: 'Jørn Utsen', work: 'Accounts, København' },
  { code: 'E4', name: 'Renée Martin', work: 'Sales, København' },
  { code: 'E5', name: 'Søren Kjær-Nielsen', work: 'Head of the roastery' },
]
/**
 * `code`, `name` and `work` are keys of `colleagues`: rename one there and it has to change here
 * as well.
 */
const asColleagues = { valueFields: 'code', chipMetadata: '<name>', suggestMetadata: '<name>  (<work>)' }

/**
 * Put into the address below, this becomes text in the order written:
 * `OBJ_NAME=sales_order&ACTION=AUTO_SEARCH_POPHELP` and so on, with special characters encoded.
 */
const asked = new URLSearchParams({ OBJ_NAME: 'sales_order', ACTION: 'AUTO_SEARCH_POPHELP', FIELD_NAME: 'cust_code', FORM_NO: '1' })
/** Where the server answers with the customers of an order. */
export const customers = `/vetra/RIAWizardHandlerServlet?${asked}`

export const entries = (): unknown => {
  // Made by hand and not as a tag, because the error list needs this very element as its
  // `control`. Its value starts out wrong: 'aage@smoerrebroed' has no dot after the @, so the
  // expression doesn't match it. Each call makes a new one, since an element can stand in one
  // place only.
  const mail = Object.assign(new QVEmailComponent(), {
    qvLabel: 'E-mail',
    qvValue: 'aage@smoerrebroed',
    qvRequired: true,
    validation: true,
    expression: /^\S+@\S+\.\w+$/,
    invalidMessage: 'Please enter a valid address',
  })
  // The dot in `.dataSource` matters: it sets a property, so the element gets the array itself. As
  // an attribute the list would turn into the text "[object Object]" several times over. The
  // customers' address is text already and can go as an attribute.
  return html`<div class="fields">
      <qv-textbox label="Name of the place" value="Back door, Møllegade"></qv-textbox>
      <qv-phone label="Phone" value="+45 70 10 20 30"></qv-phone>
      <qv-number label="Cases" value="24"></qv-number>
      ${mail}<qv-error-list .control=${mail}></qv-error-list>
      <qv-time-picker label="Opens at" value="08:30" isCustomTimePicker></qv-time-picker>
      <qv-time-picker label="Closes at" value="17:00"></qv-time-picker>
      <qv-date-picker label="First delivery" value="05-Jan-2027" dateFormat="dd-MMM-yyyy"></qv-date-picker>
      <qv-month-picker label="Month" value="03/2026"></qv-month-picker>
      <qv-year-picker label="Year" value="2026"></qv-year-picker>
      <qv-autosuggest label="Colleagues" placeholder="Add" minlength="1" qvchipEnable .dataSource=${colleagues} .displayMetadata=${asColleagues}>
      </qv-autosuggest>
      <qv-autosuggest placeholder="Who has the key" minlength="0" .dataSource=${colleagues} .displayMetadata=${asColleagues}></qv-autosuggest>
      <qv-autosuggest label="Customers" placeholder="Paste their codes: C1008 C1015" qvchipEnable dataSource=${customers}>
      </qv-autosuggest>
      <qv-password label="Password"></qv-password>
      <qv-textarea label="Way in" placeholder="Where the bell is" required></qv-textarea>
      <qv-textbox label="Customer" value="Café Grünwald" disabled></qv-textbox>
    </div>
    ${['UX1', 'UX2'].map(
      (design) => html`<div class="controls-row">
        <qv-textbox uxDesign=${design} label="Name" value="Café Grünwald"></qv-textbox>
        <qv-email uxDesign=${design} label="E-mail"></qv-email>
        <qv-number uxDesign=${design} label="Cases" labelPosition="bottom"></qv-number>
        <qv-password uxDesign=${design} label="Password"></qv-password>
        <qv-phone uxDesign=${design} label="Phone"></qv-phone>
        <qv-textarea uxDesign=${design} placeholder="Way in"></qv-textarea>
        <qv-time-picker uxDesign=${design} label="Opens at" value="08:30" isCustomTimePicker></qv-time-picker>
        <qv-time-picker uxDesign=${design} label="Closes at" value="17:00"></qv-time-picker>
        <qv-chip-input uxDesign=${design} .dataList=${[{ value: 'E1', display: 'Jørgen Holm' }]}></qv-chip-input>
      </div>`,
    )}`
}
