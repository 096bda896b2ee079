import { writeText } from '../../../kit/texts/xml.ts'
import type { SessionAnswers } from '../answers.ts'

/** The server's own page about a record, as clients show it in a frame. */
const page = (record: string): string => `<!doctype html>
<html lang="en">
<head>
  <meta name="viewport" content="width=device-width">
  <title>Comments</title>
  <style>body { margin: 24px 16px; color: #4b566b; font: 16px/22px Roboto, Arial, sans-serif } h1 { color: #121a2b; font-size: 17px }</style>
</head>
<body><h1>${writeText(record)}</h1><p>Nobody has written anything about it yet.</p></body>
</html>`

export const comments: SessionAnswers = {
  'webwxp/jsp/ZynTransComments.jsp': ({ values: { TRAN_ID = '' } }) => page(TRAN_ID.replaceAll('~', ' ')),
}
