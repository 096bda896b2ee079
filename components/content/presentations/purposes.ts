import type { Wanted } from '../../host/lookups/readLookupItem.ts'

/** By the code of a presentation's purpose. */
export const purposes: Readonly<Record<string, string>> = {
  1: 'Default',
  2: 'Customer Specific',
  3: 'Class Specific',
  4: 'Speciality Specific',
}

interface Audience {
  displayVal: string
  /** What its members are called, the data model that has them, and its column with their codes. */
  members?: string
  selectedDataModel?: string
  wanted?: Wanted
}

/** By the code of its audience, which is the same as that of the purpose. */
export const audiences: Readonly<Record<string, Audience>> = {
  1: { displayVal: 'Default' },
  2: {
    displayVal: 'Customer Code',
    members: 'Customers',
    selectedDataModel: 'CUSTOMERCODES',
    wanted: { column: 'strg_code', isNamed: true },
  },
  3: { displayVal: 'Class Code', members: 'Classes', selectedDataModel: 'CLASSCODES' },
  4: { displayVal: 'Speciality Code', members: 'Specialities', selectedDataModel: 'SPECIALITYCODES' },
}
