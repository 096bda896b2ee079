/*
 * Answers the questions that a company's data defines for the assistant, and lists them for the
 * phone. A request carries its id, an identity and the entered values in one JSON text; the id
 * leads to the greeting, to a defined question, or to the reply for what isn't understood. For a
 * defined question the figures are counted from the visitor's records and shown as a card, a table
 * or a sentence. The identity goes back unchanged, so that a client can match reply and request.
 */
import { escapeMarkup, fillTemplate } from '../../../kit/texts/fillTemplate.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import { type IntentDefinition, welcome } from '../../../wire/assistant/intents.ts'
import { type InputManner, type IntentAnswer, writeIntentAnswer } from '../../../wire/assistant/invokeIntent.ts'
import { writeLookupModel } from '../../../wire/lookups/readDataModel.ts'
import type { SessionAnswers } from '../answers.ts'
import { countFigures } from '../figures/countFigures.ts'
import { company } from '../readCompany.ts'
import { rememberedOf } from '../search/Remembered.ts'
import type { Visitor } from '../visitors.ts'
import type { OwnIntent } from './assistantData.ts'

const { greeting, unknown, intents, notification } = company.assistant

/** What the assistant of a phone can be asked. */
export const writeIntents = (): string => {
  const rows = intents.map(
    ({ id, group, question, sentence = question, arguments: args = [] }): Record<string, unknown> & Partial<IntentDefinition> => ({
      VEK_INTENT_ID: id,
      INTENT_GROUP: group,
      INVOC_DESCR: question,
      INVOC_STRING: sentence,
      INTENT_ARGS: args as [],
    }),
  )
  // The columns are taken from the first row, which works because the rows share the same keys;
  // with no questions there are no columns either.
  return writeLookupModel(Object.keys(rows[0] ?? {}), { rows, filter: '', name: '' })
}

/** Values are text within the sentence, which is markup. */
const fill = (text: string, values: Readonly<Record<string, unknown>>): string =>
  fillTemplate(text, '{x}', (name) => (Object.hasOwn(values, name) ? escapeMarkup(String(values[name])) : undefined))

/**
 * Spread first into each reply, so that a field which the case at hand doesn't set still has an
 * empty value.
 */
const plain = { template: '', modelName: '', intents: [] }

function answerTo(own: OwnIntent, visitor: Visitor, values: Record<string, string>): Omit<IntentAnswer, 'identity'> {
  const { text, intents: offered = [], arguments: args = [], figures, table, card, model: modelName = '' } = own
  // Without a date there is no limit.
  const missing = args.find(({ ARG_NAME = '', ARG_DESCR, ARG_TYPE }) => ARG_DESCR && ARG_TYPE !== 'date' && !values[ARG_NAME]?.trim())
  if (missing) return { ...plain, response: `Please fill in “${missing.ARG_DESCR}”.`, intents: [own.id] }
  // A condition compares with numbers only.
  const where = figures?.where && fillTemplate(figures.where, '{x}', (name) => String(readFigure(values[name]) ?? 0))
  const rows = figures ? countFigures({ ...figures, where, code: own.id }, visitor, values) : []
  // Later entries win: a column of the first row replaces an entered value of the same name, and
  // "rows" is the number of rows. Without rows the spread adds nothing.
  const known = { ...values, ...rows[0], rows: rows.length }
  const common = { ...plain, modelName, intents: offered }
  // A card needs a record to show; when none is found, the table or the sentence answers instead.
  if (card && rows.length) return { ...common, response: rows, template: card }
  if (!table) return { ...common, response: fill(text, known) }
  const heads = table.map(([caption, , kind]) => `<th class="${kind ? 'vek-numberClass' : ''}">${escapeMarkup(caption)}</th>`)
  const written = (row: Record<string, unknown>) =>
    table.map(([, name, kind]) => (kind === 'amount' ? writeFigure(Number(row[name]), 2) : row[name]))
  // The rows travel as data beside the template, whose {{context.rows}} is left for the client to
  // fill; fill touches the sentence alone.
  return {
    ...common,
    response: [{ colStyle: table.map(([, , kind]) => (kind ? 'vek-numberClass' : 'vek-textClass')), rows: rows.map(written) }],
    template: `<p>${fill(text, known)}</p><table class="table"><tr>${heads.join('')}</tr>{{context.rows}}{{context.total}}</table>`,
  }
}

/** What a phone brings when its user taps a notification of the assistant. */
export const writeNotification = (): string => {
  const { question = '', answer = '' } = notification ?? {}
  // Parsed again so that the reply is nested as an object, not as a text within the JSON.
  const response = JSON.parse(writeIntentAnswer({ ...plain, identity: 'N1', response: answer }))
  return JSON.stringify({ redirect: 'ASK.', request: question, response })
}

export const assistant: SessionAnswers = {
  'rest/VekService/invokeIntent'({ visitor, values: { INTENT_PARAM = '' } }, session) {
    const { VEK_INTENT_ID: id, identity, ...values } = readObject(INTENT_PARAM) as Record<string, string>
    const answer = (what: Omit<IntentAnswer, 'identity'>): string => writeIntentAnswer({ ...what, identity: identity ?? '' })
    if (id === welcome) {
      const userPref = rememberedOf(visitor, session).preferences.get('ASSISTANT_PREF_TYPE') as InputManner | undefined
      // The greeting uses the first word of the name: "Ann Lee" gives "Ann".
      const [name = ''] = session.user.name.split(' ')
      return answer({ ...plain, response: fill(greeting.text, { name }), intents: greeting.intents ?? [], userPref: userPref ?? 'text' })
    }
    const own = intents.find((one) => one.id === id)
    return answer(own ? answerTo(own, visitor, values) : { ...plain, response: unknown.text, intents: unknown.intents ?? [] })
  },
}
