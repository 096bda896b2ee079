/** A sentence with its value in place of "{}". */
export const fillIn = (sentence: string, value: string | number): string => sentence.replace('{}', () => String(value))
