/*
 * Checks the assistant through the same wire definitions that clients use, against the company
 * DEMO. Each test enters afresh, so a preference that one of them stores is gone for the next.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { readIntents } from '../../../wire/assistant/intents.ts'
import { type IntentAnswer, invokeIntent } from '../../../wire/assistant/invokeIntent.ts'
import { scopeFile, scopeFiles } from '../../../wire/lookups/dataModels.ts'
import { readDataModel } from '../../../wire/lookups/readDataModel.ts'
import { userPreference } from '../../../wire/signIn/userPreference.ts'
import { enter, startAfresh } from '../instructions.ts'
import { send } from '../send.ts'

beforeEach(() => enter('DEMO'))
afterEach(() => startAfresh())

/**
 * Takes two requests: the first names the files for a scope, the second fetches the first of them.
 */
async function rowsOf(name: string, scopeParameters = ''): Promise<Record<string, unknown>[]> {
  const { files } = await send(scopeFiles, { name, scopeParameters })
  return readDataModel(await send(scopeFile, { path: files[0]! })).rows
}

const ask = (intent: string, values = {}): Promise<IntentAnswer> =>
  send(invokeIntent, { intent, identity: '7', values, message: '', input: '' })

test('every question of the assistant has an answer, from the records', async () => {
  const intents = readIntents(await rowsOf('intent_metadata'))
  // Without this an empty list would pass, since the loop below would check nothing.
  expect(intents.length).toBeGreaterThan(11)
  const filled = { CUSTOMER: 'Café Grünwald', UNTIL: '05-Jan-2027', SITE: 'Hamburg', SITE_CUSTOMER: 'Café Grünwald', TOWN: 'Lyon' }
  const item = 'Olives "Taggiasca" in brine, 2.5 kg'
  for (const { VEK_INTENT_ID: id } of intents) {
    const { response, identity } = await ask(id, { ...filled, AMOUNT: '5,000', COLLEAGUE: 'Renée Martin', ITEM: item })
    // The id stands on both sides so that a failure says which question it was.
    expect([id, identity, response.length > 0, /NaN|undefined/.test(JSON.stringify(response))]).toEqual([id, '7', true, false])
  }
  // No question has an empty id, so the reply for what isn't understood comes, with the questions
  // it offers.
  expect(await ask('', {})).toMatchObject({ intents: ['SALES_CUSTOMER', 'ORDERS_TOWN'] })
})

test('how somebody asks is remembered, and a card finds its record by any key', async () => {
  expect((await ask('WELCOME')).userPref).toBe('text')
  await send(userPreference, { object: 'vek_intent', name: 'ASSISTANT_PREF_TYPE', value: 'speech' })
  expect(await ask('WELCOME')).toMatchObject({ userPref: 'speech', response: expect.stringContaining('Renée') })
  // The encoded key is "A&B=1": it has to be split off before it is decoded, or its own signs
  // would cut it apart.
  expect(await rowsOf('card_supplier', 'KEY=A%26B%3D1&')).toEqual([expect.objectContaining({ TELE1: '', TELE2: '+45 75 55 01 77' })])
})
