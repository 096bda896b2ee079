import { readObject } from '../../../kit/texts/readObject.ts'
import type { FlowBrand, FlowDocument } from '../../../wire/fieldForce/presentations.ts'

/** The brands of a presentation's detail. An older client may have left gaps among them. Nothing for a new one, or one that can't be read. */
export function readFlow(presDetail: string): readonly (FlowBrand | null)[] | undefined {
  const { PRES_FLOW } = (readObject(presDetail) ?? {}) as { PRES_FLOW?: { BRANDS?: unknown } }
  return Array.isArray(PRES_FLOW?.BRANDS) ? PRES_FLOW.BRANDS : undefined
}

export const documentsOf = (brand: FlowBrand | null): readonly FlowDocument[] => brand?.DOCS ?? []
