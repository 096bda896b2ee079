/*
 * Binds the two label requests to their wire descriptions. Reading takes a signal and can be
 * called off; renewal takes none, and passes on the words for an answer that got lost.
 */
import { labelsOfNotice, renewLabels, type ShippingLabel } from '../../../wire/fieldForce/shippingLabels.ts'
import { askServer, changeAtServer, type HostAnswer, type HostChange } from '../../host/askServer.ts'

const mayBeNew = 'No answer came: the codes may be new all the same.'

/** The warehouse's labels. */
export const AsnQrService = {
  getQRData: (asnNo: string, until: AbortSignal): Promise<HostAnswer<ShippingLabel[]>> => askServer(labelsOfNotice, { asnNo }, until),
  regenrateQrData: (asnNo: string, first: string, last: string): Promise<HostChange<ShippingLabel[] | undefined>> =>
    changeAtServer(renewLabels, { asnNo, first, last }, mayBeNew),
}
