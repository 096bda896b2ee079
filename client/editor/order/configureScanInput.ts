import type { ObjDetails } from '../../objects/details/ObjDetails.ts'

/** What follows a scan on a form that is filled in by scanning: the next scan, the next form, or the end of the record. */
export function configureScanInput(details: ObjDetails, formNo: number, isContinuous: boolean): 'scan' | 'next' | 'finish' | undefined {
  const wrapper = details.getActionWrapper(formNo)
  if (!wrapper || details.getFormDetails(formNo)?.selectionMode !== 'E') return undefined
  if (isContinuous) return 'scan'
  if (wrapper.values.includes('N')) return 'next'
  return wrapper.values.includes('S') ? 'finish' : undefined
}
