/** Servers and pages write the name of an object, a column or a user in whichever case they like. */
export const isSameName = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase()
