import { readObject } from '../kit/texts/readObject.ts'
import { readXml } from '../kit/texts/xml.ts'
import { readTypedMessages } from './messages.ts'
import { makeError, type Refusal, readJsonException } from './refusal.ts'

const refused = { kind: 'refused' } as const
const no = /^(?:error|fail|[\w.$]*exception\b|(?:column)?exist$)|\bfalse\b/i
const isJson = /^(?:\{|\[\s*[[{"\]])/

/**
 * What the answer to a change says, where it isn't refused as any request may be. Servers say "true", "Success", a number or nothing at
 * all: only the ways to say no are known. 'unknown': it has broken off, and doesn't tell.
 */
export function readChangeAnswer(text: string): 'done' | 'unknown' | Refusal {
  const said = withoutQuotes(text.trim())
  if (said.startsWith('<')) return readMarkup(said)
  if (isJson.test(said)) return readJson(said)
  if (!no.test(said)) return 'done'
  return /\s/.test(said) ? { kind: 'errors', errors: [makeError({ type: 'E', description: said })] } : refused
}

/** Some services write a word as JSON. */
const withoutQuotes = (text: string): string => text.replace(/^"([^"]*)"$/, '$1').trim()

/** A document may have nothing but a word in it. Further down stands what people have written. */
function readMarkup(said: string): ReturnType<typeof readChangeAnswer> {
  const root = readXml(said)
  if (!root) return 'unknown'
  const errors = readTypedMessages(said)
  if (errors) return { kind: 'errors', errors }
  const [only, ...others] = root.children
  const isWord = !others.length && !only?.firstElementChild
  return isWord ? readChangeAnswer(root.textContent ?? '') : 'done'
}

function readJson(said: string): ReturnType<typeof readChangeAnswer> {
  try {
    JSON.parse(said)
  } catch {
    return 'unknown'
  }
  const errors = readJsonException(said)
  if (errors) return { kind: 'errors', errors }
  const result = readObject(said)?.result ?? 'success'
  return result instanceof Object ? readResult(result) : isSuccess(result) ? 'done' : refused
}

const isSuccess = (word: unknown): boolean => /^success$/i.test(String(word).trim())

/** Some services have the word as its "status", and tell beside it what went wrong. Others answer with what there is now. */
function readResult({ status = 'success', message }: { status?: unknown; message?: unknown }): ReturnType<typeof readChangeAnswer> {
  if (isSuccess(status)) return 'done'
  return message ? { kind: 'errors', errors: [makeError({ type: 'E', description: String(message) })] } : refused
}
