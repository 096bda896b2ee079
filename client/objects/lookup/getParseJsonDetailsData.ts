import { logged } from '../../../kit/log.ts'

/** The rows in a data model's reply, as a text of their own; empty when they can't be read. */
export const getParseJsonDetailsData = (reply: string): string =>
  logged('ParentUtil', 'getParseJsonDetailsData', () => JSON.stringify((JSON.parse(reply) as { DETAILS?: unknown }).DETAILS)) ?? ''
