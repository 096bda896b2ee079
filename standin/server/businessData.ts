import type { BusinessObject } from './businessObject.ts'
import { Days } from './Days.ts'
import { Records } from './Records.ts'
import { company } from './readCompany.ts'
import type { Row } from './recipes.ts'
import type { Visitor } from './visitors.ts'

const days = new Days(company.company.dateFormat)
const recordsOf = new Map(company.objects.map((object) => [object.code, new Records(object, days, (code) => findRecords(code))]))

/** Names of objects are compared without case, as those of users are. */
export const findObject = (code = ''): BusinessObject | undefined =>
  company.objects.find((one) => one.code.toLowerCase() === code.toLowerCase())

export function findRecords(code: string): Records {
  const records = recordsOf.get(code)
  if (!records) throw new Error(`There is no object "${code}".`)
  return records
}

/** A record as this browser has left it. */
export function currentRow({ changes }: Visitor, row: Row): Row {
  const changed = changes.get(row)
  return changed ? { ...row, ...changed } : row
}
