import type { Feed, FeedActions } from './FeedRow.ts'

/** For the life of the feed's page. */
export function feedActions(_feed: Feed): FeedActions {
  throw new Error('The actions of a feed are not there yet')
}
