import { labelsOfNotice, renewLabels, type ShippingLabel } from '../../../wire/fieldForce/shippingLabels.ts'
import { askServer, type HostAnswer } from '../../host/askServer.ts'

/** The warehouse's labels. */
export const AsnQrService = {
  getQRData: (asnNo: string, until: AbortSignal): Promise<HostAnswer<ShippingLabel[]>> => askServer(labelsOfNotice, { asnNo }, until),
  regenrateQrData: (asnNo: string, first: string, last: string, until: AbortSignal): Promise<HostAnswer<ShippingLabel[]>> =>
    askServer(renewLabels, { asnNo, first, last }, until),
}
