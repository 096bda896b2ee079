import type { Asked, SessionAnswers } from './answers.ts'
import { assistant } from './assistant/assistant.ts'
import { calendars } from './calendar/calendars.ts'
import { transfers } from './calendar/transfers.ts'
import { detailing } from './detailing/brands.ts'
import { descriptions } from './details/descriptions.ts'
import { documents } from './documents/documents.ts'
import { uploads } from './documents/uploads.ts'
import { usage } from './documents/usage.ts'
import { associations } from './fieldForce/associations.ts'
import { courses } from './fieldForce/courses.ts'
import { labels } from './fieldForce/labels.ts'
import { library } from './fieldForce/library.ts'
import { places } from './fieldForce/places.ts'
import { presentations } from './fieldForce/presentations.ts'
import { userTags } from './fieldForce/userTags.ts'
import { batchExport } from './figures/batchExport.ts'
import { figures } from './figures/figures.ts'
import { hostedDashboards } from './figures/hosted.ts'
import { layouts } from './figures/layouts.ts'
import { dataModels } from './lookups/dataModels.ts'
import { lookups } from './lookups/lookups.ts'
import { scanning } from './lookups/scanning.ts'
import { scopeData } from './lookups/scopeData.ts'
import { addresses } from './maps/addresses.ts'
import { tiles } from './maps/tiles.ts'
import { visitMaps } from './maps/visits.ts'
import { leaveForm } from './menus/leaveForm.ts'
import { menus } from './menus/menus.ts'
import { reports } from './printing/reports.ts'
import { actions } from './records/actions.ts'
import { booking } from './records/booking.ts'
import { comments } from './records/comments.ts'
import { editing } from './records/editing.ts'
import { feeds } from './records/feeds.ts'
import { linkedRecords } from './records/linkedRecords.ts'
import { summaries } from './records/summaries.ts'
import { templates } from './records/templates.ts'
import { userActions } from './records/userActions.ts'
import { wizards } from './records/wizards.ts'
import { searches } from './search/searches.ts'
import { tagging } from './search/tagging.ts'
import { accounts } from './signIn/accounts.ts'
import { invitations } from './signIn/invitations.ts'
import { passwords } from './signIn/passwords.ts'
import { signIn } from './signIn/signIn.ts'
import { workplace } from './signIn/workplace.ts'
import { circles } from './social/circles.ts'
import { comments as socialComments } from './social/comments.ts'
import { groupEditing } from './social/groupEditing.ts'
import { groups } from './social/groups.ts'
import { meetings } from './social/meetings.ts'
import { notifications } from './social/notifications.ts'
import { reactions } from './social/reactions.ts'
import { sharing } from './social/sharing.ts'
import { writing } from './social/writing.ts'
import { surveyAnswers } from './surveys/surveys.ts'
import { signing } from './workflow/signing.ts'

/** Servlet and action -> answer, for whoever asks. */
export const openAnswers: Record<string, (asked: Asked) => string | Response> = { ...signIn, ...passwords, ...addresses, ...tiles }

/** The same for those who have signed in. */
export const sessionAnswers: SessionAnswers = {
  ...workplace,
  ...menus,
  ...leaveForm,
  ...descriptions,
  ...feeds,
  ...searches,
  ...tagging,
  ...actions,
  ...linkedRecords,
  ...visitMaps,
  ...lookups,
  ...scanning,
  ...scopeData,
  ...editing,
  ...userActions,
  ...reports,
  ...detailing,
  ...booking,
  ...wizards,
  ...summaries,
  ...comments,
  ...templates,
  ...uploads,
  ...documents,
  ...groups,
  ...groupEditing,
  ...circles,
  ...writing,
  ...reactions,
  ...socialComments,
  ...sharing,
  ...meetings,
  ...notifications,
  ...usage,
  ...dataModels,
  ...signing,
  ...figures,
  ...batchExport,
  ...hostedDashboards,
  ...accounts,
  ...layouts,
  ...assistant,
  ...invitations,
  ...surveyAnswers,
  ...courses,
  ...labels,
  ...places,
  ...presentations,
  ...userTags,
  ...calendars,
  ...transfers,
  ...library,
  ...associations,
}
