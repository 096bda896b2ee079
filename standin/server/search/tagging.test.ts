/*
 * Checks quick filters and tags by changing them through the client's exchanges and reading them
 * back. The company's filters are read first and serve as the measure, both for what DEMO's list
 * becomes and for what another user still sees. Each test starts as DEMO and leaves nothing
 * behind.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { tagDetails } from '../../../wire/records/tagDetails.ts'
import {
  addQuickFilter,
  type QuickFilter,
  removeQuickFilter,
  saveFilterValues,
  saveTagDescriptions,
  type TaggingMetadata,
  taggingMetadata,
  tagRecords,
  writeConditionNames,
} from '../../../wire/search/tagging.ts'
import { enter, startAfresh } from '../instructions.ts'
import { send } from '../send.ts'

beforeEach(() => enter('DEMO'))
afterEach(() => startAfresh())

const object = 'sales_order'
const tagging = (): Promise<TaggingMetadata> => send(taggingMetadata, { object })

test('filters are added once for each name and column, keep their values, and go; another user has his own', async () => {
  const { filters } = await tagging()
  // Quotes, an ampersand, angle brackets and outer spaces have to survive the way there and back.
  const own = { ...filters[0]!, name: "O'Neil & <Sons>", title: "O'Neil & <Sons>", expression: " cust_name = 'O''Neil' " }
  const column: QuickFilter = { ...own, name: 'Terms', title: 'Terms', type: 'C', expression: '', column: 'terms', isDefault: true }
  expect(await send(addQuickFilter, { object, filter: own })).toMatchObject({ metadata: { filters: [...filters, own] } })
  // The new filter is on another column, but its name differs from an existing one only in its
  // capitals.
  expect(await send(addQuickFilter, { object, filter: { ...column, name: 'STATUS' } })).toEqual({ kind: 'name taken' })
  // Here the name is new and the column is taken.
  expect(await send(addQuickFilter, { object, filter: { ...column, column: 'status' } })).toEqual({ kind: 'column taken' })
  await send(addQuickFilter, { object, filter: column })
  // The name is written in small letters and still meets "Terms". The comma and the tilde must not
  // break the values apart.
  await send(saveFilterValues, { object, form: '1', name: 'terms', values: ['30 days, net', 'a~b'] })
  // Conditions go several at a time, in the form that writeConditionNames gives them; a filter on
  // a column goes by its plain name, as below.
  await send(removeQuickFilter, { object, form: '1', name: writeConditionNames(filters.slice(0, 2).map(({ name }) => name)) })
  await send(removeQuickFilter, { object, form: '1', name: 'Status' })
  // The first two conditions and "Status" were the company's first three filters, so its list goes
  // on from the fourth.
  expect((await tagging()).filters).toEqual([...filters.slice(3), own, { ...column, values: ['30 days, net', 'a~b'] }])
  await enter('SINGLE')
  expect((await tagging()).filters).toEqual(filters)
})

test('a user has his own words for tags, and his own tagged records', async () => {
  const [first, second] = (await tagging()).tags
  await send(saveTagDescriptions, { object, changed: new Map([[first!.id, 'Call back on Monday']]) })
  await send(tagRecords, { object, keys: ['SO-00001:', 'SO-00002:'], tag: first!.id, isOn: true })
  await send(tagRecords, { object, keys: ['SO-00002:'], tag: second!.id, isOn: true })
  // The second record had both tags; taking off the first must leave the other one alone.
  await send(tagRecords, { object, keys: ['SO-00002:'], tag: first!.id, isOn: false })
  expect((await tagging()).tags[0]).toEqual({ ...first, DESCR: 'Call back on Monday' })
  const tagged = [
    ['SO-00001:', [first!.id]],
    ['SO-00002:', [second!.id]],
  ]
  // Tagged records are asked for by the series of their keys, not by the object's name.
  expect([...(await send(tagDetails, { refSeries: 'S-ORD' }))]).toEqual(tagged)
})
