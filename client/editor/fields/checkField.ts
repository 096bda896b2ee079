import type { Descriptor } from './Descriptor.ts'

/** What is wrong with a value, in words for the user; empty when nothing is. */
export const checkField: (field: Descriptor, value: string) => string = () => {
  throw new Error('checkField is not there yet')
}
