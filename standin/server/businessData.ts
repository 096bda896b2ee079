import { isSameName } from '../../kit/texts/isSameName.ts'
import type { BusinessObject } from './businessObject.ts'
import { townMap } from './maps/townMap.ts'
import { company } from './readCompany.ts'
import { Days } from './records/Days.ts'
import { Records } from './records/Records.ts'
import { VisitorRecords } from './records/VisitorRecords.ts'
import type { Visitor } from './visitors.ts'

export const days = new Days(company.company.dateFormat)
const recordsOf = new Map(company.objects.map((object) => [object.code, new Records(object, days, townMap, findRecords)]))

/** Names of objects are compared without case, as those of users are. */
export const findObject = (code = ''): BusinessObject | undefined => company.objects.find((one) => isSameName(one.code, code))

function findRecords(code: string): Records {
  const records = recordsOf.get(code)
  if (!records) throw new Error(`There is no object "${code}".`)
  return records
}

export function recordsFor({ records }: Visitor, code: string): VisitorRecords {
  const known = records.get(code) ?? new VisitorRecords(findRecords(code))
  records.set(code, known)
  return known
}
