import { Hono } from 'hono'
import { writeXml } from '../../kit/xml.ts'
import { serverInfoRoot } from '../../wire/serverInfo.ts'

/** The suite's server, played with a company's data: path and action -> answer. */
export const app = new Hono()

app.get('/vetra/WelcomeMsgServlet', (request) =>
  request.text(writeXml(serverInfoRoot, { APPL_DATE_FORMAT: 'dd-MMM-yyyy', APPL_DATETIME_FORMAT: 'dd-MMM-yyyy HH:mm:ss' })),
)
