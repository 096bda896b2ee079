/** Today's dashboard counts its calls, also those that the server doesn't know yet. */
export const isDailyReport = (object: string): boolean => object === 'strg_meet_dcr_realtime_wiz'
