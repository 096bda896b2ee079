import type { Exchange } from './exchange.ts'

interface GeofenceRecords {
  /** As the phone has noted them. */
  records: string
  device: string
  /** Who has asked the phone for them. */
  source: string
}

/** Where a phone has been; nobody reads the reply. */
export const storeGeofenceRecords: Exchange<GeofenceRecords, string> = {
  needs: 'answer',
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ records, device, source }) => ({
    ACTION: 'STORE_GPSTRACKING_RECORDS',
    RESULT: records,
    DEVICEID: device,
    UPDATE_SOURCE: source,
    dummyInt: String(Math.ceil(Math.random() * 1_000_000_000)),
  }),
  read: (text) => text,
}
