import { session } from '../../client/core/session.ts'
import { keptForUser, ofDay } from '../../client/core/storage/keptForUser.ts'
import { ownName, presentOwner } from '../../client/core/storage/userServers.ts'
import { ZynStorage } from '../../client/core/storage/ZynStorage.ts'
import { logged } from '../../kit/log.ts'
import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'
import { readList } from '../../kit/texts/lists.ts'

interface Customer {
  LISTED: string
  CUST_TYPE: string
  CUST_CODE: string
}

/** The calls of a day, by place. */
interface Call {
  EVENT_DATE: string
  PLACES?: { CUSTOMERS?: Customer[] }[]
}

interface Summary {
  userActSummary?: Partial<Record<'NO_OF_CONTENTS' | 'NO_OF_PLACES' | 'NO_OF_JOBS' | 'NO_OF_TAGS', number | string>>
}

/** What a screen has stored for the signed-in user, as JSON: components under his code, the client under the name with which he has signed in. */
export function readOfUser<Stored>(name: string): Stored | undefined {
  const owners = [ownName(session.user.userID), presentOwner()]
  const text = owners.map((owner) => checkNull(ZynStorage.getUserItem(name, owner))).find(Boolean)
  return text ? JSON.parse(text) : undefined
}

const customersOf = ({ PLACES = [] }: Call): Customer[] => PLACES.flatMap(({ CUSTOMERS = [] }) => CUSTOMERS)
const readCalls = (): Call[] | undefined => readOfUser<{ CALL_DETAILS?: Call[] }>('TodaysServlet')?.CALL_DETAILS

function getAutoSyncStatus(status: string): string {
  const count = (key: string): number => readList(keyValueStore.get(key)).length
  const [pending, failed] = [count('offlineDataIDList'), count('offlineDataIDResultList')]
  if (status === 'PENDING') return pending ? `${pending} Transaction(s) Pending` : 'No Pending Transaction'
  if (status === 'FAILED') return failed ? `${failed} Transaction Failed` : 'No Failed Transaction'
  return ''
}

/** While transactions are being sent the tile's icon turns. */
const getAutoSyncImgClass = (): string => (keyValueStore.get('isAutoSyncStarted') === 'true' ? 'rotate' : '')

function getTodaysDashboardStatus(status: string): string {
  const customers = (readCalls() ?? []).flatMap(customersOf)
  const say = (name: string, isMeant: (customer: Customer) => boolean, end = ''): string => {
    const { length } = customers.filter(isMeant)
    return length ? ` ${name} : ${length}${end}` : ''
  }
  const ofType = (name: string, type: string): string => say(name, ({ CUST_TYPE }) => CUST_TYPE === type, ', ')
  if (status === 'LISTED') return say('Listed', ({ LISTED }) => LISTED === 'Y') + say('Unlisted', ({ LISTED }) => LISTED !== 'Y')
  if (status !== 'CUST_TYPE') return ''
  return ofType('Doctors', 'D') + ofType('Retailers', 'C') + ofType('Distributers', 'S') || 'Not visited yet'
}

/** By the first half of a status: what is counted, how it is called, and what is said where there is none. */
const activities = {
  CLM: ['NO_OF_CONTENTS', 'content(s)', 'No Contents'],
  PTE: ['NO_OF_PLACES', 'place(s)', 'No Places'],
  JOBS: ['NO_OF_JOBS', 'job(s)', 'No Background Job'],
  TAGS: ['NO_OF_TAGS', 'tag(s)', 'No Tags'],
} as const

function getUserActSummary(status: string): string {
  const summary = readOfUser<Summary>('UserActSummary')?.userActSummary
  const [, name = '', half] = /^([A-Z]+)_(COUNT|MSG)$/.exec(status) ?? []
  if (!summary || !Object.hasOwn(activities, name)) return ''
  const [field, words, none] = activities[name as keyof typeof activities]
  const isAny = Number(summary[field]) > 0
  if (half === 'COUNT') return isAny ? String(summary[field]) : ''
  return isAny ? words : none
}

/** A daily report begins with the customers who were visited; on a day without calls nothing of earlier ones is left. */
function updateCacheDCRData(): void {
  logged('tiles', 'updateCustomerCode', () => {
    const calls = readCalls()
    if (!calls) return
    if (!calls.length) for (const key of keptForUser.keys(ofDay)) keptForUser.remove(key)
    for (const call of calls) {
      const key = `${call.EVENT_DATE}_StrgCode`
      const codes = [...readList(keptForUser.get(key)), ...customersOf(call).map(({ CUST_CODE }) => CUST_CODE)]
      keptForUser.set(key, [...new Set(codes)].join(','))
    }
  })
}

/** What tiles say, from what other screens have stored. */
export const tiles = { getAutoSyncStatus, getAutoSyncImgClass, getTodaysDashboardStatus, getUserActSummary, updateCacheDCRData }
