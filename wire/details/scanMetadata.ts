import { elementsOf, readXml } from '../../kit/texts/xml.ts'
import type { ScanLookup } from '../lookups/scanLookup.ts'

/** What is asked for in a list, to find the row that is meant, and in a form, to fill in its fields. */
export type ScanInputMode = 'MAPPING' | 'INPUT'

/** One question of those that are answered by scanning, and the field that the answer goes into. */
export interface ScanStep {
  label: string
  field: string
  /** The code stands for a value that only the server knows. */
  lookup?: ScanLookup
  isYesNo: boolean
  isOptional: boolean
}

/** Where the step of a field leads, or whether it is asked at all. */
export interface ScanCondition {
  field: string
  text: string
}

export interface ScanMetadata {
  steps: Record<ScanInputMode, ScanStep[]>
  conditions: ScanCondition[]
  /** The field with the code of the scales. */
  weighField: string
  /** What the scales want to know beside their code. */
  weighParam: string
}

/** How a form is filled in by scanning; nothing where it isn't. Throws where a condition can't be read. */
export function readScanMetadata(text: string): ScanMetadata | undefined {
  const root = readXml(text)
  const [mapping, input] = [elementsOf(root, 'MAPPING_SCAN'), elementsOf(root, 'INPUT_SCAN')]
  const conditions = elementsOf(root, 'CONDITION').map(parseScanCondition)
  const [first] = [...mapping, ...input]
  if (!first) return undefined
  const about = (name: string): string => first.parentElement?.getAttribute(name) ?? ''
  const weighField = about('WEIGH_FIELD')
  const read = (step: Element): ScanStep => readStep(step, weighField)
  return {
    steps: { MAPPING: mapping.map(read), INPUT: input.map(read) },
    conditions,
    weighField,
    weighParam: about('WEIGH_PARAM'),
  }
}

function readStep(element: Element, weighField: string): ScanStep {
  const value = (name: string): string => element.getAttribute(name) ?? ''
  const field = element.textContent?.trim() ?? ''
  const table = value('table')
  return {
    field,
    label: value('label') || field,
    isYesNo: value('type') === 'yesno',
    // Where there are no scales, nothing is weighed.
    isOptional: value('optional') === 'true' || field === weighField,
    ...(table && { lookup: { table, field: value('field'), retField: value('retField'), retCol: value('retCol') } }),
  }
}

const characterData = 4

function parseScanCondition(element: Element): ScanCondition {
  const field = element.getAttribute('field')
  if (!field) throw new Error('Missing attribute <field>')
  const { firstChild } = element
  if (firstChild?.nodeType !== characterData) throw new Error('Condition not inside CDATA or invalid condition')
  return { field, text: firstChild.textContent ?? '' }
}
