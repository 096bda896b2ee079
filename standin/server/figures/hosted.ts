import type { DashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import type { Session } from '../visitors.ts'
import { sendCalls, sendHistory, sendOrderLines } from './calls.ts'
import { countFigures } from './countFigures.ts'
import { jobs } from './jobs.ts'

const { hosted = { boards: {}, replies: {} }, sources } = company.dashboards

/** A dashboard of the component host, with the sites of whoever asks. */
function sendMetadata({ names: [name = ''] = [] }: Asked, { user, site }: Session): string {
  const board = Object.hasOwn(hosted.boards, name) ? hosted.boards[name] : undefined
  if (!board) return errorReply.named('E', `There is no dashboard "${name}".`)
  const [first = '', second = first] = user.sites
  const USER_INFO: DashboardMetadata['USER_INFO'] = { LOGIN_ID: site || first, FIN_ENTITY: first, FACILITY_CODE: second }
  return JSON.stringify({ ...board, USER_INFO })
}

/** Figures as they stand in the company's files, or counted. */
function sendFigures({ visitor, values }: Asked): string {
  const name = values.file?.replace(/\.json$/, '') ?? ''
  if (Object.hasOwn(hosted.replies, name)) return JSON.stringify(hosted.replies[name])
  const source = sources.find(({ code }) => code === name)
  // These widgets add up what they show: a row with the sums would count as one more.
  return source
    ? JSON.stringify(countFigures({ ...source, total: undefined }, visitor, values))
    : errorReply.named('E', `There are no figures "${name}".`)
}

/** What there is on the start page's tiles. */
const summarize = ({ visitor }: Asked): string =>
  JSON.stringify({
    userActSummary: {
      NO_OF_CONTENTS: 12,
      NO_OF_PLACES: recordsFor(visitor, 'visit').count,
      NO_OF_JOBS: visitor.jobs?.length ?? 0,
      NO_OF_TAGS: 0,
    },
  })

export const hostedDashboards: SessionAnswers = {
  ...jobs,
  'rest/dashboard/metadata/': sendMetadata,
  TodaysServlet: sendCalls,
  CustomerHistoryServlet: sendHistory,
  OrderLinesServlet: sendOrderLines,
  UserActSummary: summarize,
  'figures/': sendFigures,
}
