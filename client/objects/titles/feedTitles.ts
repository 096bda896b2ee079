import { checkNull } from '../../../kit/checkNull.ts'
import { escapeMarkup, fillTemplate } from '../../../kit/fillTemplate.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'

/** A record by its field names. */
type Row = Readonly<Record<string, string>>
/** Of columns whose values have words of their own: the text that is shown -> the value that is kept. */
export type DisplayMaps = ReadonlyMap<string, ReadonlyMap<string, string>>

const standardTemplate = '<chg_date> - <chg_user> - <chg_term> - <sales_pers> - <sp_name>'
const taxTemplate =
  '<html>#<b>{line_no__tax}</b>&nbsp;<b>{tax_descr}</b>&nbsp;On&nbsp;₹<b>{taxable_amt}</b>&nbsp;@&nbsp;' +
  '<b>{tax_perc}</b>&nbsp;<b>{rate_type}</b>&nbsp;=&nbsp;<b>{tax_amt}</b></html>'

const fieldValue = (row: Row, field: string): string => (Object.hasOwn(row, field) ? checkNull(row[field]) : '')
const noValues = (template: string): string => `No value for defined fields ${template}`
/** What stands before "@img" is about the row's picture. */
const afterImage = (template: string): string => template.split('@img').at(-1)!

const fill = (template: string, value: (field: string) => string): string => fillTemplate(template, '{x}', value)

/** The words for a value; several may lead to one another. */
function displayed(displays: DisplayMaps, field: string, value: string): string {
  let current = value
  for (const [shown, kept] of displays.get(field) ?? []) if (kept === current) current = shown
  return current
}

/** The title of a row by the template of its form. */
export function getFormFeedTitle(details: ObjDetails, row: Row | undefined, form: string | number): string {
  const template = afterImage(checkNull(details.getFormDetails(form)?.dispMetadata).trim())
  if (!row) return noValues(template || standardTemplate)
  // The standard template has marks of the other kind: filled as braces, every row would be called by its field names.
  return template ? fill(template, (field) => fieldValue(row, field)) : getFeedTitle(row)
}

/** The same by a template of the caller, with words in place of codes. */
export function getFeedDisplayTitle(row: Row | undefined, template = '', displays: DisplayMaps = new Map()): string {
  const own = afterImage(checkNull(template.trim()))
  if (!row) return noValues(own || standardTemplate)
  return own ? fill(own, (field) => displayed(displays, field, fieldValue(row, field).trim())) : getFeedTitle(row, undefined, displays)
}

/** Markup, for `cleanMarkup`: the template's own, with values as text. `component` is an id whose last part names the row in the data of a whole form. */
export function getFeedHtmlTitle(details: ObjDetails, row: Row | undefined, form: string | number, component?: string): string {
  const template = String(form) === '-1' ? taxTemplate : (details.getFormDetails(form)?.dispMetadata ?? '')
  if (!row) return noValues(template)
  const prefix = component === undefined ? '' : `Detail${form}.${component.slice(component.lastIndexOf('.') + 1)}.`
  return fillMarkup(template, (field) => fieldValue(row, prefix + field))
}

const fillMarkup = (template: string, value: (field: string) => string): string =>
  fill(template, (field) => escapeMarkup(value(field).trim()))

/** The same by a template that was kept for a record without its form. */
export const getStoredHtmlTitle = (row: Row, template: string): string =>
  fillMarkup(afterImage(template), (field) => fieldValue(row, field))

/** By a template of texts, each followed by its "<field>": a text goes with its value, and is left out with it. */
export function getFeedTitle(row: Row | undefined, template = standardTemplate, displays: DisplayMaps = new Map()): string {
  const own = afterImage(template)
  if (!row || !Object.keys(row).length) return noValues(own)
  return own
    .split('>')
    .map((part, index) => {
      const [literal = '', field = ''] = part.split('<')
      const value = fieldValue(row, field).trim()
      if (value) return oneLine(literal + displayed(displays, field, value))
      return index ? '' : `No value for ${field}`
    })
    .join('')
}

const oneLine = (text: string): string => text.replace(/\s*[\r\n]+\s*/g, ' ')
