import type { BusinessObject } from './businessObject.ts'
import { Days } from './Days.ts'
import { Records } from './Records.ts'
import { company } from './readCompany.ts'

const days = new Days(company.company.dateFormat)
const recordsOf = new Map(company.objects.map((object) => [object.code, new Records(object, days, (code) => findRecords(code))]))

/** Names of objects are compared without case, as those of users are. */
export const findObject = (code = ''): BusinessObject | undefined => company.objects.find((one) => one.code === code.toLowerCase())

export function findRecords(code: string): Records {
  const records = recordsOf.get(code.toLowerCase())
  if (!records) throw new Error(`There is no object "${code}".`)
  return records
}
