import { checkNull } from './checkNull.ts'

/** An object as it came, whose members may be anything. */
export type JsonObject = Readonly<Record<string, unknown>>

/** A member as a text; empty where it is missing. */
export const textIn = (value: unknown): string => checkNull(String(value ?? ''))

/** The objects of a list; none where there is no list. */
export const objectsIn = (value: unknown): JsonObject[] => (Array.isArray(value) ? value.filter((one) => one instanceof Object) : [])
