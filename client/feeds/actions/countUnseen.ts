import type { Feed, FeedRow } from '../list/Feed.ts'

/** How many of the chosen rows a search or a filter hides. */
export const countUnseen = ({ shown }: Feed, rows: readonly FeedRow[]): number => rows.filter((row) => !shown.includes(row)).length
