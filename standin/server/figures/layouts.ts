/*
 * Keeps the layouts that users save for a report, and offers them beside two fixed ones of a
 * colleague. One address serves for reading a layout, saving one and listing them all; the number
 * of names in the path and the content decide which. Saved layouts live with the visitor, while
 * the fixed ones are made anew for each question.
 */
import type { SavedLayout } from '../../../wire/figures/hosted/exploreReports.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { company } from '../readCompany.ts'
import type { Session } from '../visitors.ts'

const field = (id: string, value: string, more = {}): object => ({ id, value, ...more })

/** What colleagues have saved. The second one was made by a program that nobody has any more. */
const ofColleagues = (report: string): SavedLayout[] => {
  // The last user of the company plays the colleague, so there must be at least one. If that user
  // is signed in, these layouts are listed as his own.
  const colleague = company.users.at(-1)!
  const slice = {
    rows: [field('category', 'Category'), field('country', 'Country')],
    columns: [],
    measures: [field('amount', 'Amount'), field('amount', 'Lines', { aggrFunction: 'count' })],
    showGrandTotals: true,
  }
  const common = { userId: colleague.code, userName: colleague.name, objName: report }
  return [
    { ...common, prefName: 'What sells where', prefValue: { viewType: 'grid', type: 'tree', slice } },
    { ...common, prefName: 'Q1/Q2', prefValue: 'slice=;' },
  ]
}

/**
 * Saved ones come first, so a search finds them before a fixed one of the same user and name.
 */
const layoutsOf = ({ visitor }: Asked, report: string): SavedLayout[] => [
  ...visitor.layouts.filter(({ objName }) => objName === report),
  ...ofColleagues(report),
]

function keep({ visitor, content }: Asked, { user }: Session, report: string, name: string): void {
  const layout = {
    userId: user.code,
    userName: user.name,
    objName: report,
    prefName: name,
    prefValue: JSON.parse(new TextDecoder().decode(content)),
  }
  // User, report and name together identify a layout: saving again replaces the old one and puts
  // it last. Content that isn't JSON throws above, before anything is changed.
  const others = visitor.layouts.filter(({ userId, objName, prefName }) => userId !== user.code || objName !== report || prefName !== name)
  visitor.layouts = [...others, layout]
}

export const layouts: SessionAnswers = {
  'rest/exploreReport/'(asked, session) {
    // The names shift their meaning: user, report and layout when there are three; report and
    // layout when saving; the report alone when listing.
    const [first = '', second = '', third] = asked.names ?? []
    const isOwn = ({ userId }: SavedLayout): boolean => userId === session.user.code
    if (third !== undefined) {
      const found = layoutsOf(asked, second).find(({ userId, prefName }) => userId === first && prefName === third)
      return JSON.stringify(found ? { result: 'success', report: found.prefValue } : { result: 'There is no such layout.' })
    }
    if (asked.content?.length) {
      keep(asked, session, first, second)
      return done
    }
    const all = layoutsOf(asked, first)
    const allLayoutPref = { MY_LAYOUT: all.filter(isOwn), OTHER_LAYOUT: all.filter((layout) => !isOwn(layout)) }
    return JSON.stringify({ result: 'success', allLayoutPref })
  },
}
