/*
 * Answers what a signed-in user needs to set up his workplace: his applications and their groups,
 * his sites, and the labels to display. Codes in the user's entry are looked up in the company's
 * lists. Selecting a site writes to the session, while removing another session and setting a
 * preference write to what is kept for the visitor.
 */
import { writeXml } from '../../../kit/texts/xml.ts'
import { writeListXml } from '../../../wire/xmlReply.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import type { Company } from '../company.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import { rememberedOf } from '../search/Remembered.ts'
import type { Session } from '../visitors.ts'

const findApplication = (code?: string): Company['applications'][0] | undefined => company.applications.find((one) => one.code === code)

/** Applications are asked for with a flag in place of an action: all of the user's, or the description or connection option of one. */
function applications({ values }: Asked, { user }: Session): string {
  const application = findApplication(values.APPNAME)
  // Two applications are written as "A[First],B[Second]", in the order of the user's entry.
  if (values.flag === 'Y') return user.applications.map((code) => `${code}[${findApplication(code)?.description}]`).join(',')
  if (values.flag === 'N') return String(application?.description)
  return values.flag === 'C' ? (application?.connection ?? '0') : 'false'
}

function displayLabels(_: Asked, session: Session): string {
  // The session has the application's code from the sign-in; if the company doesn't know it, the
  // answer is "false".
  const application = findApplication(session.application)
  if (!application) return 'false'
  const { code, label, description } = application
  // Code X without a label but with the description Sales gives "X,X [Sales]".
  return `${code},${code} [${label ?? description ?? code}]`
}

/** Groups stand where their first application does. */
function applicationGroups(_: Asked, { user }: Session): string {
  // Every application code of a user must be in the company's list, otherwise reading its group
  // below throws.
  const open = user.applications.map((code) => findApplication(code)!)
  const writeGroup = (name: string): string =>
    writeXml(
      'APPL_GROUP',
      open
        .filter(({ group = '' }) => group === name)
        .map(({ code, description }) => writeXml('Application', { code, description: description ?? '' }))
        .join(''),
      { name },
    )
  // A Set keeps the order of first appearance: applications in groups A, B, A give A with two and
  // then B. Those without a group share one with an empty name.
  return writeListXml([...new Set(open.map(({ group = '' }) => group))].map(writeGroup))
}

/**
 * The sites come in the company's order, not in that of the user's entry.
 */
const sites = (_: Asked, { user }: Session): string =>
  writeListXml(
    company.sites.filter(({ code }) => user.sites.includes(code)).map((site) => writeXml('Site', { ...site, profileId: user.profile })),
  )

function selectSite({ values: { selectedSiteCode = '' } }: Asked, session: Session): string {
  // Checked before the session is touched, so a refused site leaves the former one selected. A
  // missing code counts as an empty text.
  if (!session.user.sites.includes(selectedSiteCode)) return errorReply.named('E', 'This site is not open to you.')
  session.site = selectedSiteCode
  return done
}

function removeOtherSession({ visitor, values }: Asked, { user }: Session): string {
  // The id must be the one that the login reply gave as mobileSessionId.
  if (!user.otherSession || values.mobileSessionIdToRemove !== user.otherSession) return 'false'
  // Later login replies leave out SESSEXIST for this user.
  visitor.moved.add(user.code)
  return done
}

/** What needs a session and no business data. */
export const workplace: SessionAnswers = {
  'AuthenticateServlet REMOVE_MOBILE_SESSION': removeOtherSession,
  WebWXPAuthenticateServlet: applications,
  'WebWXPAuthenticateServlet GET_SITES': sites,
  'WebWXPAuthenticateServlet SET_SELECTED_SITE_CODE': selectSite,
  'WEBWXPRIARequestHandlerServlet GET_APPL_MST_INFO': applicationGroups,
  'WelcomeMsgServlet GETDISPLAYDETAILS': displayLabels,
  // Nothing reads these back yet.
  'RIAWizardHandlerServlet GET_VISITED_WITH': () => '',
  'WEBWXPRIARequestHandlerServlet SEARCH_HISTORY': () => done,
  'RIADataSyncServlet UPDATE_DIRTY_DATAMODEL': () => done,
  'WebWXPRequestHandlerServlet SET_USER_PREF'({ visitor, values: { PREF_NAME = '', PREF_VAL = '' } }, session) {
    rememberedOf(visitor, session).preferences.set(PREF_NAME, PREF_VAL)
    return done
  },
  'WebWXPDocumentHandlerServlet STORE_ANNOT_DATA': () => done,
}
