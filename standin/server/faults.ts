import { setTimeout as wait } from 'node:timers/promises'
import { pushPath } from '../../wire/push.ts'
import { type Asked, actionOf } from './answers.ts'
import { errorReply, writeErrors } from './errors.ts'
import { type Fault, type Trouble, troubles } from './instructions.ts'
import { endSession, type Visitor } from './visitors.ts'

/** What comes in place of an answer that was worked out. */
const instead: { [What in Trouble]?: (fault: Fault, visitor: Visitor) => string | Response } = {
  refused: () => 'false',
  text: ({ message = '' }) => message,
  'shown error': ({ message = 'Stocktaking until 14:00: orders are accepted, deliveries follow tomorrow.' }) => errorReply.shown(message),
  error: ({ message = 'Credit limit exceeded by 1,240.00 EUR.' }) => errorReply.named('E', message),
  warning: ({ message = 'The customer has an open order for the same goods.' }) => errorReply.named('W', message),
  exception: errorReply.exception,
  'session over': (_, visitor) => {
    endSession(visitor)
    return errorReply.sessionOver()
  },
  'invalid access': errorReply.invalidAccess,
  'data error': errorReply.brokenData,
  'error page': errorReply.page,
  // To whatever a server doesn't have.
  'status 404': () => new Response('', { status: 404 }),
  // As a gateway says it.
  'status 500': () => new Response('<h1>Error</h1>', { status: 500, headers: { 'Content-Type': 'text/html' } }),
}

/** The faults ordered for this request, each as often as its order says; and the one that its header names. */
export function takeFaults(visitor: Visitor, path: string, values: Asked['values'], header?: string): Fault[] {
  const action = actionOf(values)
  const object = values.OBJ_NAME ?? values.objName ?? values.OBJNAME ?? values.obj_name
  // Sockets come back on their own: they must not take a fault away from the request that it was ordered for.
  const isMeant = (part?: string): boolean => (part ? path.includes(part) : !path.startsWith(pushPath))
  const meant = visitor.faults.filter(
    (fault) => isMeant(fault.path) && (fault.action ?? action) === action && (fault.object ?? object) === object,
  )
  const struck = meant.filter(({ after }) => !after)
  for (const fault of meant)
    if (fault.after) fault.after--
    else fault.times = (fault.times ?? 1) - 1
  visitor.faults = visitor.faults.filter((fault) => fault.times !== 0)
  const named = troubles.find((what) => what === header)
  return named ? [{ what: named }, ...struck] : struck
}

/** Lets a request go wrong. `breakOff` begins the answer and cuts the line. */
export async function answerWith(
  faults: Fault[],
  visitor: Visitor,
  work: () => string | Response,
  breakOff: () => Response,
): Promise<string | Response> {
  const [fault, ...others] = faults
  if (!fault) return work()
  const next = (): Promise<string | Response> => answerWith(others, visitor, work, breakOff)
  const replaced = instead[fault.what]?.(fault, visitor)
  if (replaced !== undefined) return replaced
  if (fault.what === 'no answer') return new Promise(() => {})
  if (fault.what === 'twice') await next()
  const answer = await next()
  if (fault.what === 'late') await wait(fault.ms ?? 1000)
  if (fault.what === 'empty') return ''
  if (fault.what === 'warned')
    return String(answer).replace('<Root>', `<Root>${writeErrors([{ type: 'W', description: fault.message ?? '' }])}`)
  return fault.what === 'lost answer' ? breakOff() : answer
}
