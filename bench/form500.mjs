/*
 * Runs openForms on a form of 500 fields, two with maps.
 */
import { openForms, openOrders } from './form100.mjs'

export const name = 'The same for 500 fields'
export const unit = 'ms'
export const limit = 300

export const measure = async (newPage) => openForms(await openOrders(newPage, 500))
