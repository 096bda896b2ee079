/*
 * Runs openFeed with 10,000 rows, on a page that newPage(1) makes.
 */
import { openFeed } from './feed1000.mjs'

export const name = 'The same for 10,000 rows, at full speed'
export const unit = 'ms'
export const limit = 400

export const measure = (newPage) => openFeed(() => newPage(1), 10_000)
