import { type JsonObject, textIn } from '../../kit/texts/jsonValues.ts'
import type { readDataModel } from '../lookups/readDataModel.ts'

/** A value that a question wants to know. */
export interface IntentArgument {
  /** Marks its place in the question's sentence (":SITE"), and names it to the server. */
  ARG_NAME: string
  ARG_DESCR: string
  /** "date", "number"; anything else is text. */
  ARG_TYPE: string
  /** What stands there at first; of a date a word, such as "yesterday". */
  DEF_VALUE: string
  /** The data model that has values to choose from, and its column with them. */
  data_model_name: string
  fieldName: string
}

/** A question that the assistant knows. */
export interface IntentDefinition {
  VEK_INTENT_ID: string
  INVOC_DESCR: string
  /** "Sales from :SITE to :CUSTOMER" */
  INVOC_STRING: string
  INTENT_GROUP: string
  INTENT_ARGS: readonly IntentArgument[]
}

/** Opens an object in the client, and asks the server nothing. */
export const openHomeScreen = 'OPEN_HOME_SCREEN'
/** What the assistant says before anybody has asked. */
export const welcome = 'WELCOME'

const text = (values: object, name: string): string => textIn((values as JsonObject)[name]).trim()

const readArgument = (one: object): IntentArgument => ({
  ARG_NAME: text(one, 'ARG_NAME'),
  ARG_DESCR: text(one, 'ARG_DESCR'),
  ARG_TYPE: text(one, 'ARG_TYPE').toLowerCase(),
  DEF_VALUE: text(one, 'DEF_VALUE'),
  data_model_name: text(one, 'data_model_name'),
  fieldName: text(one, 'fieldName'),
})

/** The rows of the data model "intent_metadata". */
export const readIntents = (rows: ReturnType<typeof readDataModel>['rows']): IntentDefinition[] =>
  rows.map((row) => ({
    VEK_INTENT_ID: text(row, 'VEK_INTENT_ID'),
    INVOC_DESCR: text(row, 'INVOC_DESCR'),
    INVOC_STRING: text(row, 'INVOC_STRING'),
    INTENT_GROUP: text(row, 'INTENT_GROUP'),
    INTENT_ARGS: Array.isArray(row.INTENT_ARGS) ? row.INTENT_ARGS.map(readArgument) : [],
  }))
