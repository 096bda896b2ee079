import { isSameName } from '../../kit/texts/isSameName.ts'
import type { BusinessObject } from './businessObject.ts'
import { townMap } from './maps/townMap.ts'
import { company } from './readCompany.ts'
import { Days } from './records/Days.ts'
import { Records } from './records/Records.ts'
import { VisitorRecords } from './records/VisitorRecords.ts'
import type { Visitor } from './visitors.ts'

export const days = new Days(company.company.dateFormat)
const owners = company.objects.filter(({ like }) => !like)
const recordsOf = new Map(owners.map((object) => [object.code, new Records(object, days, townMap, findRecords)]))
for (const { code, like } of company.objects) if (like) recordsOf.set(code, findRecords(like))

/** Names of objects are compared without case, as those of users are. */
export const findObject = (code = ''): BusinessObject | undefined => company.objects.find((one) => isSameName(one.code, code))

/** The object whose records these are: what belongs to a record doesn't depend on the list in which it was found. */
export function findOwner(code = ''): BusinessObject | undefined {
  const object = findObject(code)
  return object?.like ? findObject(object.like) : object
}

function findRecords(code: string): Records {
  const records = recordsOf.get(code)
  if (!records) throw new Error(`There is no object "${code}".`)
  return records
}

export function recordsFor({ records }: Visitor, code: string): VisitorRecords {
  const own = findRecords(code)
  const known = records.get(own.object.code) ?? new VisitorRecords(own)
  records.set(own.object.code, known)
  return known
}
