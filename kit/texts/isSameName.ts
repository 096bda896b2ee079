/** Servers and pages write the name of an object, a column or a user in whichever case they like, and databases fill it up with blanks. */
export const isSameName = (one: string, other: string): boolean => one.trim().toLowerCase() === other.trim().toLowerCase()
