/** The first letter large, the others as they are. */
export const capital = (words: string): string => words.charAt(0).toUpperCase() + words.slice(1)
