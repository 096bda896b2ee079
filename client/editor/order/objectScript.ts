import { isOnline } from '../../../bridges/phone/network.ts'
import { debug, logged } from '../../../kit/log.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { objectScript } from '../../../wire/details/objectScript.ts'
import { travel } from '../../core/requests/road.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import type { EditorEntry } from '../../objects/record/EditorEntry.ts'
import { pageFunction, putOnPage, takeFromPage } from '../window.ts'

/** What the page functions of an object's script are told. */
export interface ScriptCall {
  formNo: number
  /** The rows of the form. */
  detail: string
  field: string
  domID: string
  formName: string
  value: string
  /** The press that a change in a field of several values may lead to. */
  event?: string
  /** What the script is called for, where that isn't the change of a field. */
  happened?: 'usagedata'
  /** Of a row that is filled in among others. */
  listed?: {
    /** The form and the row to which its list belongs. */
    parentForm: number
    parent: string
    /** What the field held before; when the row is chosen, its quantity. */
    before: string
    item: string
  }
}

/** The rules that an object has in the client. */
export interface ObjectScript {
  /** A field has changed. The answer is XML that is applied like a reply; empty when there is nothing to do. */
  itemchangeData(call: ScriptCall): string
  /** What the server has said of the change has been applied, or a page of a wizard stands there. Only of a page the answer is applied. */
  postItemchangeData(call: ScriptCall): string
}

const names = ['itemchangeData', 'postItemchangeData'] as const
type Rule = (...given: string[]) => unknown

/** The form waits for the script, and most phones have a copy of it. */
const longestWait = 10_000

/** Loads the script of an object from the server, else from the device. Many objects have none, so nobody is told when there is none. */
export async function loadObjectScript(entry: EditorEntry): Promise<ObjectScript | undefined> {
  const { name } = entry.object
  const source = await fetchSource(entry)
  const script = source.trim() ? logged('EditorPageUtils', 'loadObjectScript', () => runScript(source, name)) : undefined
  if (!script) return undefined
  const { rules, others } = script
  putOnPage(others)
  const call = (rule: (typeof names)[number], ...given: (string | number)[]): string => {
    debug(rules[rule] ? `calling ${rule} method !!` : `${rule} method is not found.....!!`)
    // Another object may have put functions of the same names there since.
    putOnPage(others)
    const answer = logged('ZynCommonUtils', rule, () => rules[rule]?.(...given.map(String)))
    return typeof answer === 'string' ? checkNull(answer).trim() : ''
  }
  return {
    itemchangeData({ formNo, detail, field, domID, formName, value, event = '', happened = 'itemchange', listed }) {
      const { parentForm, parent, before, item } = listed ?? {}
      const others = listed ? [parentForm!, parent!, '', before!, item!, ''] : ['', '', event]
      return call('itemchangeData', formNo, happened, name, detail, field, domID, formName, value, ...others)
    },
    postItemchangeData({ formNo, detail, field, formName }) {
      const buttons = ['next', 'previous', 'finish', 'add'].map((event) => `${event}_${name}_${formNo}`)
      return call('postItemchangeData', formNo, 'post_itemchange', name, detail, field, '', formName, '', '', '', ...buttons)
    },
  }
}

async function fetchSource({ object, offline }: EditorEntry): Promise<string> {
  const copy = connectionKey(`/scopeData/${object.name}.js`)
  if (!isOnline()) return ZynStorage.getItem(copy)
  const url = session.server.hostUrl + objectScript(object.name)
  const arrival = await travel(() => ({ method: 'GET', url }), { busy: false, unattended: true, signal: AbortSignal.timeout(longestWait) })
  if (arrival.kind !== 'reply') return ZynStorage.getItem(copy)
  const { status, text } = arrival.reply
  const isMissing = status === 404
  // Whoever isn't signed in any more gets a page or an error in place of the script.
  if (!isMissing && (status !== 200 || !isScript(text))) return ZynStorage.getItem(copy)
  const source = isMissing ? '' : text
  const { callerInterface, hostedMode } = session.page
  if (offline || (callerInterface === 'MOBILE' && !hostedMode)) void ZynStorage.setItem(copy, source || null)
  return source
}

/** A page can't be read as one, nor can a notice such as "Stocktaking until 14:00"; a single word says nothing. */
function isScript(text: string): boolean {
  try {
    return Boolean(new Function(text)) && !/^\s*"?\w+"?\s*$/.test(text)
  } catch {
    return false
  }
}

interface Script {
  rules: { [Name in (typeof names)[number]]?: Rule }
  /** All other functions of the script, by name: scripts of the page may call them. */
  others: ReadonlyMap<string, unknown>
}

/** What may be a function of a script: whatever is declared or assigned there. */
const possibleNames = /\bfunction\s+([\w$]+)|([\w$]+)\s*=(?!=)/g

/**
 * Runs a script. All scripts define the same rules, so each runs in a scope of its own and its rules don't stay on the page: an order
 * would be reckoned by the rules of the visit that was open before.
 */
function runScript(source: string, object: string): Script {
  const found = new Set([...source.matchAll(possibleNames)].map(([, declared, assigned]) => declared ?? assigned ?? ''))
  const before = new Map([...found].map((name) => [name, pageFunction(name)]))
  // A word that is no name here, such as one from a comment, has no value.
  const lookUp = 'return function () { try { return eval(arguments[0]) } catch {} }'
  const run = new Function(`${source}\n${lookUp}\n//# sourceURL=${encodeURIComponent(object)}.js`)
  try {
    const find: (name: string) => unknown = run()
    const functionNamed = (name: string) => [name, find(name)] as const
    const isOwn = ([name, value]: readonly [string, unknown]): boolean => typeof value === 'function' && value !== before.get(name)
    const isRule = (name: string): boolean => (names as readonly string[]).includes(name)
    const own = [...found].map(functionNamed).filter(isOwn)
    return { rules: Object.fromEntries(own.filter(([name]) => isRule(name))), others: new Map(own.filter(([name]) => !isRule(name))) }
  } finally {
    for (const name of names) takeFromPage(name)
  }
}
