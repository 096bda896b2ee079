import type { TagDetail } from '../../../wire/search/tagging.ts'

/** By it the theme knows the colour; an unknown name is grey. */
export const tagStyle = (tag?: TagDetail): string => `tagOptPnlLbl-${tag?.COLOR.trim().toLowerCase().replace(/\s+/g, '-') ?? ''}`
