import { queryText } from '../../kit/requests/queryText.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'
import type { Exchange } from '../exchange.ts'
import type { FinishReply } from '../records/finishTransaction.ts'
import { readYes } from '../yesOrNo.ts'

export const surveyServlet = '/vetra/ZynSurveyServlet'

/** What users send of surveys: the body has their answers alone, and the address says what they are about. They get no number. */
export const submission = <About>(describe: (about: About) => Record<string, string>): Exchange<About & { xml: string }, FinishReply> => ({
  needs: 'proof',
  changes: 'once',
  method: 'POST',
  path: (about) => `${surveyServlet}?${queryText({ ...describe(about), dummyInt: String(Math.random()) })}`,
  body: 'form',
  parameters: ({ xml }) => ({ XML_STR: xml }),
  read(text) {
    readYes(text)
    return { kind: 'booked', transaction: '', key: '' }
  },
  // An empty reply says that nothing was taken.
  errors: (text) => (checkNull(text.trim()) ? undefined : []),
})
