/** What a feed looks for; all texts are empty while it shows everything. */
export interface FeedSearch {
  /** The advanced search's condition, and its arguments. */
  query: string
  argNames: string
  argTypes: string
  argValues: string
  /** A text to look for: then every match comes at once. */
  text: string
}

export const everything: FeedSearch = { query: '', argNames: '', argTypes: '', argValues: '', text: '' }
