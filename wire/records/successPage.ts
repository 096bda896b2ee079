import { queryText } from '../../kit/requests/queryText.ts'
import { writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Booked } from './finishTransaction.ts'

/** What the page is told of the transaction. */
const writeResponse = ({ transaction, key }: Booked): string =>
  writeXml(
    'Root',
    writeXml('prv_tran_id', writeText(transaction)) + writeXml('Detail1', writeText(`Transaction Completed #ID ${key}`), { dbID: key }),
  )

/** The server's page for a booked transaction, below its address. Objects without a summary may have one. */
export const successPagePath = (object: string, booked: Booked): string =>
  `/vetra/webwxp/jsp/success_${encodeURIComponent(object)}.jsp?${queryText({ rndInt: String(Math.random()), responseString: writeResponse(booked) })}`
