import { objectsIn } from '../../kit/texts/jsonValues.ts'
import type { Exchange } from '../exchange.ts'

/** What a template is filled with. `rows` and `colStyle` make a table. */
export type AnswerContext = Readonly<Record<string, unknown>> & {
  rows?: readonly (readonly unknown[])[]
  /** The style of each column; "vek-numberClass" for numbers. */
  colStyle?: readonly string[]
}

/** How somebody asks. */
export type InputManner = 'speech' | 'text'

export interface IntentAnswer {
  /** Of the question that it belongs to. */
  identity: string
  /** Markup; or what the template is filled with, one after another. */
  response: string | readonly AnswerContext[]
  template: string
  /** Which model has found the answer. */
  modelName: string
  /** Ids of questions that may have been meant. */
  intents: readonly string[]
  /** How the user has asked last; comes with the greeting. */
  userPref?: InputManner
}

interface Asked {
  intent: string
  identity: string
  /** What was filled in, by the names of the arguments. */
  values: Readonly<Record<string, string>>
  /** What stands in the conversation. */
  message: string
  /** What was typed or said freely. */
  input: string
}

export const invokeIntent: Exchange<Asked, IntentAnswer> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/rest/VekService/invokeIntent',
  // Only the address is read there, but the server wants JSON behind it.
  content: () => new Blob(['{}'], { type: 'application/json' }),
  parameters: ({ intent, identity, values, message, input }, caller) => ({
    INTENT_PARAM: JSON.stringify({
      ...values,
      VEK_INTENT_ID: intent,
      identity,
      USER_MSG: message,
      IS_BROWSER: caller.interface === 'BROWSER',
      ...(input && { INPUT_TEXT: input }),
    }),
  }),
  read: (text) => readIntentAnswer(JSON.parse(text)),
}

/** Also what comes with a notification. */
export function readIntentAnswer(reply: unknown): IntentAnswer {
  const { Response: answer } = (reply ?? {}) as { Response?: Record<string, unknown> }
  if (!(answer instanceof Object)) throw new Error('No answer of the assistant.')
  const { identity, response, template, modelName, intents, userPref } = answer
  return {
    identity: String(identity ?? ''),
    response: Array.isArray(response) ? objectsIn(response) : String(response ?? ''),
    template: String(template ?? ''),
    modelName: String(modelName ?? ''),
    intents: Array.isArray(intents) ? intents.map(String) : [],
    ...((userPref === 'speech' || userPref === 'text') && { userPref }),
  }
}

export const writeIntentAnswer = (answer: IntentAnswer): string => JSON.stringify({ Response: answer })
