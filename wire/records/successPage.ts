import { queryText } from '../../kit/requests/queryText.ts'
import { type Booked, writeBooked } from './finishTransaction.ts'

/** The server's page for a booked transaction, below its address. Objects without a summary may have one. */
export const successPagePath = (object: string, booked: Booked): string =>
  `/vetra/webwxp/jsp/success_${encodeURIComponent(object)}.jsp?${queryText({ rndInt: String(Math.random()), responseString: writeBooked(booked) })}`
