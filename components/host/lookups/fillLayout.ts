import { escapeMarkup, fillTemplate } from '../../../kit/texts/fillTemplate.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'

/**
 * The markup of a row by its layout ("<b>{{item_name}}</b>", or "{{context.item_name}}"): its values are text. A column that the row doesn't
 * have stays as written, unless `missing` is to stand there.
 */
export const fillLayout = (layout: string, row: Readonly<Record<string, unknown>>, missing?: string): DocumentFragment =>
  cleanMarkup(
    fillTemplate(layout, '{{x}}', (column) => {
      const name = column.trim().replace(/^context\./, '')
      return Object.hasOwn(row, name) ? escapeMarkup(String(row[name] ?? '')) : missing
    }),
  )
