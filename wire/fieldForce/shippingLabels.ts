import { readEach } from '../../kit/texts/jsonValues.ts'
import { type Exchange, orNothing } from '../exchange.ts'
import { readListJson } from '../jsonReply.ts'

/** A label for an item of a shipping notice. All of it stands in the label's code, also what the server adds. */
export interface ShippingLabel {
  /** Counted from 1 within its notice; some servers leave it out. */
  label_no?: string | number
  item_code?: string
  /** Lot or serial number. */
  lot_sl?: string
  site_name?: string
  [more: string]: unknown
}

const service = '/vetra/rest/WMSService'

const readLabels = (text: string): ShippingLabel[] => readEach('labels', readListJson(text), (label) => label as ShippingLabel)

/** By which number the server knows a label: its own, or its place in the list. */
export const numberOfLabel = ({ label_no }: ShippingLabel, place: number): string => String(label_no || place + 1)

export const labelsOfNotice: Exchange<{ asnNo: string }, ShippingLabel[]> = {
  needs: 'proof',
  method: 'GET',
  path: `${service}/getQRData`,
  parameters: (args) => args,
  read: readLabels,
}

/** Makes the codes of some labels anew; the reply has all of the notice. */
export const renewLabels = orNothing<{ asnNo: string; first: string; last: string }, ShippingLabel[]>({
  changes: true,
  method: 'GET',
  path: ({ asnNo, first, last }) => `${service}/regenrateQrData/${[asnNo, first, last].map(encodeURIComponent).join('/')}`,
  parameters: () => ({}),
  read(text) {
    const labels = readLabels(text)
    if (!labels.length) throw new Error('No labels.') // the notice has some
    return labels
  },
})
