import { objectsIn } from '../../../kit/texts/jsonValues.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import type { Change, Exchange } from '../../exchange.ts'
import { readYes } from '../../yesOrNo.ts'

/** An arrangement of a report, as somebody has saved it. */
export interface SavedLayout {
  /** Whose it is. */
  userId: string
  userName: string
  /** Its name, and that of the report. */
  prefName: string
  objName: string
  prefValue: unknown
}

export interface ExploreReportLayouts {
  result: string
  allLayoutPref: { MY_LAYOUT: SavedLayout[]; OTHER_LAYOUT: SavedLayout[] }
}

const path = (...names: string[]): string => `/vetra/rest/exploreReport/${names.map(encodeURIComponent).join('/')}`

/** What the server has begins with "success"; else it says what is wrong. */
function succeeded(text: string): Record<string, unknown> {
  const reply = readObject(text)
  if (reply?.result !== 'success') throw new Error('No layouts.')
  return reply
}

const layoutsIn = (given: unknown): SavedLayout[] =>
  objectsIn(given).map(({ userId, userName, prefName, objName, prefValue }) => ({
    userId: String(userId ?? ''),
    userName: String(userName ?? ''),
    prefName: String(prefName ?? ''),
    objName: String(objName ?? ''),
    prefValue: asObject(prefValue),
  }))

/** Some servers keep it as its text. */
const asObject = (value: unknown): unknown => (typeof value === 'string' ? readObject(value) : value)

/** All arrangements of a report, the user's own and those of his colleagues. */
export const reportLayouts: Exchange<{ report: string }, ExploreReportLayouts> = {
  needs: 'proof',
  method: 'GET',
  path: ({ report }) => path(report, 'layouts'),
  parameters: () => ({}),
  read(text) {
    const { allLayoutPref } = succeeded(text)
    const { MY_LAYOUT, OTHER_LAYOUT } = (allLayoutPref ?? {}) as Record<string, unknown>
    return { result: 'success', allLayoutPref: { MY_LAYOUT: layoutsIn(MY_LAYOUT), OTHER_LAYOUT: layoutsIn(OTHER_LAYOUT) } }
  },
}

export const savedReport: Exchange<{ user: string; report: string; layout: string }, unknown> = {
  needs: 'proof',
  method: 'GET',
  path: ({ user, report, layout }) => path(user, report, layout),
  parameters: () => ({}),
  read: (text) => asObject(succeeded(text).report),
}

export const saveReport: Change<{ report: string; layout: string; config: object }, void> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: ({ report, layout }) => path(report, layout),
  body: 'none',
  content: ({ config }) => new Blob([JSON.stringify(config)], { type: 'application/json' }),
  parameters: () => ({}),
  read: readYes,
}
