/*
 * Lists the goods of one receipt as labels and raises their versions when labels are made again.
 * The counts live in the visitor's state under the receipt and the place, counted from 1, so both
 * answers build their lists from the same map.
 */
import type { ShippingLabel } from '../../../wire/fieldForce/shippingLabels.ts'
import { writeListJson } from '../../../wire/jsonReply.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'
import { company } from '../readCompany.ts'
import type { Session } from '../visitors.ts'

/** The goods of a receipt, each as a label that was made so often. */
function labelsOf({ visitor }: Asked, { site }: Session, notice: string): ShippingLabel[] {
  if (!findObject('goods_receipt')) return []
  // What whole gives begins with the head; its second entry has the goods. An unknown receipt
  // gives no labels.
  const [, goods = []] = recordsFor(visitor, 'goods_receipt').whole(notice) ?? []
  const site_name = company.sites.find(({ code }) => code === site)?.description ?? site
  return goods.map(({ item_code = '', item_name = '', batch: lot_sl = '' }, place) => {
    const version = String(visitor.fieldForce.labels.get(`${notice} ${place + 1}`) ?? 1)
    return { asn_no: notice, item_code, item_name, lot_sl, site_name, version }
  })
}

export const labels: SessionAnswers = {
  'rest/WMSService/getQRData': (asked, session) => writeListJson(labelsOf(asked, session, asked.values.asnNo ?? '')),
  'rest/WMSService/regenrateQrData/': (asked, session) => {
    const [notice = '', first, last] = asked.names ?? []
    const { labels: made } = asked.visitor.fieldForce
    // Both ends belong to it: 2 to 3 raises labels 2 and 3. A label without a count stands at
    // version 1, so its first repeat stores 2.
    for (let label = Number(first); label <= Number(last); label++)
      made.set(`${notice} ${label}`, (made.get(`${notice} ${label}`) ?? 1) + 1)
    return writeListJson(labelsOf(asked, session, notice))
  },
}
