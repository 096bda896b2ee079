import { checkNull } from '../../../kit/texts/checkNull.ts'
import { escapeMarkup, fillTemplate } from '../../../kit/texts/fillTemplate.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'

/** A record by its field names. */
type Row = Readonly<Record<string, string>>

const standardTemplate = '<chg_date> - <chg_user> - <chg_term> - <sales_pers> - <sp_name>'

const fieldValue = (row: Row, field: string): string => (Object.hasOwn(row, field) ? checkNull(row[field]) : '')
const noValues = (template: string): string => `No value for defined fields ${template}`
/** What stands before "@img" is about the row's picture. */
const afterImage = (template: string): string => template.split('@img').at(-1)!

const hasTags = (template: string): boolean => /<[^<>]+>/.test(template)
/** Where a template has a "{field}", braces are its marks, and its tags are markup. */
export const isMarkedUp = (template: string): boolean => template.includes('<html>') || (/\{[^{}]+\}/.test(template) && hasTags(template))
/** Whether a template marks its fields as "{field}"; the others write "<field>". */
const hasBraces = (template: string): boolean => isMarkedUp(template) || !hasTags(template)

/** The fields that a template names, in its own kind of marks. */
export const titleFields = (template: string): string[] =>
  [...template.matchAll(hasBraces(template) ? /\{([^{}]*)\}/g : /<([^<>]+)>/g)].map(([, field = '']) => field)

const fill = (template: string, value: (field: string) => string): string => fillTemplate(template, '{x}', value)

/** The title of a row by the template of its form. */
export const getFormFeedTitle = (details: ObjDetails, row: Row | undefined, form: string | number): string =>
  getFeedDisplayTitle(row, details.getFormDetails(form)?.dispMetadata)

/** The same by a template of the caller. */
export function getFeedDisplayTitle(row: Row | undefined, template = ''): string {
  const own = afterImage(checkNull(template.trim())) || standardTemplate
  if (!row) return noValues(own)
  return hasBraces(own) ? fill(own, (field) => fieldValue(row, field).trim()) : getFeedTitle(row, own)
}

/** Markup, for `cleanMarkup`: the template's own, with values as text. `component` is an id whose last part names the row in the data of a whole form. */
export function getFeedHtmlTitle(details: ObjDetails, row: Row | undefined, form: string | number, component?: string): string {
  const { dispMetadata = '' } = details.getFormDetails(form) ?? {}
  const template = dispMetadata.includes('<html>') ? dispMetadata : afterImage(dispMetadata)
  if (!row) return noValues(template)
  const prefix = component === undefined ? '' : `Detail${form}.${component.slice(component.lastIndexOf('.') + 1)}.`
  return fillMarkup(template, (field) => fieldValue(row, prefix + field))
}

const fillMarkup = (template: string, value: (field: string) => string): string =>
  fill(template, (field) => escapeMarkup(value(field).trim()))

/** The same by a template that was kept for a record without its form. */
export const getStoredHtmlTitle = (row: Row, template: string): string =>
  fillMarkup(afterImage(template), (field) => fieldValue(row, field))

/**
 * By a template of texts, each followed by its "<field>": a text goes with its value, and is left out with it. That the first field is
 * empty is said, unless the row has no such column.
 */
export function getFeedTitle(row: Row | undefined, template = standardTemplate): string {
  const own = afterImage(template)
  if (!row || !Object.keys(row).length) return noValues(own)
  let title = ''
  for (const [index, part] of own.split('>').entries()) {
    const [literal = '', field = ''] = part.split('<')
    const value = fieldValue(row, field).trim()
    // Where nothing stands before it, a text joins nothing: " - DEMO".
    const text = title || !index ? literal : literal.replace(/^[\s\p{P}]+/u, '')
    if (value) title += oneLine(text + value)
    else if (!index && Object.hasOwn(row, field)) title = `No value for ${field}`
  }
  return title
}

const oneLine = (text: string): string => text.replace(/\s*[\r\n]+\s*/g, ' ')
