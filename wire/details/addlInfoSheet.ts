import { isStyleSheet } from '../../kit/texts/isStyleSheet.ts'
import type { Exchange } from '../exchange.ts'

/** The field of a row that holds further details of it, as XML. */
export const additionalInfo = 'additional_info'

/** The style sheet that draws those details. */
export const addlInfoSheet: Exchange<{ object: string }, string> = {
  needs: 'proof',
  method: 'GET',
  path: ({ object }) => `/vetra/webwxp/xsl/${encodeURIComponent(object)}_addl_info.xsl`,
  parameters: (_, { common }) => common,
  read(text) {
    if (!isStyleSheet(text)) throw new Error('No style sheet.')
    return text
  },
}
