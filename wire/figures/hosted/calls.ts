/** A customer who was to be visited. */
export interface CustomerVisit {
  CUST_CODE: string
  CUST_NAME: string
  /** "Y" for one who is listed. */
  LISTED: string
  /** "C" retailer, "D" doctor, "S" distributer. */
  CUST_TYPE: string
  /** "RETAILER", or "MISSED". */
  CUST_TYPE_DESCR: string
  /** "08:15 AM" */
  EVENT_TIME: string
}

export interface CallsOfDay {
  EVENT_DATE: string
  PLACES?: { PLACE: string; CUSTOMERS?: Partial<CustomerVisit>[] }[]
}

/** What somebody has done on his way, day by day. */
export interface TodaysCallsData {
  VISIT_SUMMARY?: { OPTION_NAME: string; OPTION_VALUE: string | number }[]
  ACTIVITY_START_LOCALITY?: string
  ACTIVITY_END_LOCALITY?: string
  CALL_DETAILS?: CallsOfDay[]
}

/** What a customer has ordered and displayed at one call. The two brands and orders say the same for two screens. */
export interface PastCall {
  EVENT_DATE?: string
  ORDER_DETAILS?: { ITEM_DESCR?: string; QUANTITY?: string | number; VALUE?: string | number }[]
  BRAND_DETAILS?: { BRAND_DESCR?: string; ORDER_COUNT?: string | number; BRAND?: string; ACTUAL_ORDER?: string | number }[]
  DISPLAY_DETAILS?: { DISPLAY_AREA?: string; DISPLAY_IMAGE?: string }[]
}

export interface CustomerRecord {
  SC_CODE?: string
  SC_NAME?: string
  CALL_HISTORY?: PastCall[]
  [more: string]: unknown
}
