import { isOnline, watchNetwork } from '../../../bridges/phone/network.ts'
import { endingWith } from '../../../kit/endingWith.ts'
import { byName } from '../../../kit/texts/byName.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { plainText } from '../../../kit/texts/plainText.ts'
import { unlessEnded, within } from '../../../kit/within.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { lookupValue, takesSeveral, valueColumn } from '../../objects/lookup/lookupColumns.ts'
import { lookupRows, type PophelpInfoRequest, renewRows } from '../../objects/lookup/lookupRows.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import { text } from '../texts.ts'
import { lookupOf } from './lookupOf.ts'
import { takeChoice } from './takeChoice.ts'

/** After that time its user goes on without what belongs to his code. It still comes as soon as the list is there. */
const longestWait = 15_000
/** A server that couldn't give the list is asked again after that time, and then more and more seldom. */
const firstPause = 20_000

/**
 * The user has left a field whose value he has typed: it is taken like a row of the list, with all that this says of other fields. What
 * the row before had brought along goes, also where the list has no such value. Where nobody can tell what that was, the field says so until
 * the list can be had.
 */
export function takeTyped(entry: FieldEntry): void {
  const { field, context, value, found } = entry
  const { model, until, awaitLookup } = context
  const lookup = lookupOf(field, context)
  if (!lookup) return
  const since = model.leaving()
  const coming = findRows(lookup, value)
  const isOver = (): boolean => until.aborted || entry.value !== value
  /** The server was asked what follows from the value, and has said what belongs to it. */
  const isSettled = (): boolean => model.matchOf(field.id) === undefined && (context.asksServer?.(field.id) ?? false)

  const take = (rows?: readonly LookupRow[], isLate = false): void => {
    if (entry.lookedUp === value) entry.lookedUp = undefined
    if (isOver()) return
    const unmatched = model.matchOf(field.id)
    const old = unmatched ?? found
    const row = findValue(lookup, rows, value)
    const before = isLate && unmatched === undefined ? undefined : (entry.chosen ?? findValue(lookup, rows, old))
    if (row) takeChoice(entry, [row], [row], since)
    else if (before) takeChoice(entry, [{ [valueColumn(lookup, before)]: value }], [before], since)
    else entry.done(false, since)
    const isUnmatched = !rows && !before && old !== value
    model.noteMatch(field.id, isUnmatched ? old : undefined)
    // Only the server refuses such a value, for it may know more of them.
    const isMissing = rows && value.trim() && !row && Number(lookup.descriptor.VALIDATE_DATA)
    if (isMissing && !model.get(field.id).error) model.take([[field.id, { error: text.notInList }]])
  }
  const takeLate = async (): Promise<void> => {
    let rows = await coming
    for (let pause = firstPause; !rows && !isOver() && !isSettled(); pause *= 2) {
      await nextTry(pause, until)
      if (isOnline() && !isOver()) rows = await findRows(lookupOf(field, context) ?? lookup, value)
    }
    if (rows) take(rows, true)
  }
  const taken = unlessEnded(until, within(longestWait, coming))
    .catch(() => undefined)
    .then((rows) => {
      take(rows)
      if (!rows) void takeLate()
    })
  // Where nobody waits, the value counts at once as it was typed.
  if (!awaitLookup) return
  entry.lookedUp = value
  awaitLookup(taken)
}

/**
 * One of several values has been typed or taken out: what the lookup says of other fields comes and goes with it, as it does where values are
 * chosen from its list.
 */
export function takeSeveral(entry: FieldEntry, before: string): void {
  const { field, context, value } = entry
  const { model, until } = context
  const lookup = field.lookup && takesSeveral(field.lookup) ? lookupOf(field, context) : undefined
  if (lookup && context.awaitLookup) entry.lookedUp = value
  else entry.done()
  if (!lookup) return
  const since = model.leaving()
  const take = (rows?: readonly LookupRow[]): void => {
    if (entry.lookedUp === value) entry.lookedUp = undefined
    if (until.aborted) return
    const old = model.matchOf(field.id) ?? before
    const rowsOf = (values: string): LookupRow[] =>
      readList(values)
        .map((value) => rows?.find((row) => lookupValue(lookup, row).trim() === value))
        .filter((row) => row !== undefined)
    const now = rowsOf(entry.value)
    takeChoice(entry, now, [...now, ...rowsOf(old)], since, old)
    entry.done(false, since)
    model.noteMatch(field.id, rows ? undefined : old)
  }
  const taken = unlessEnded(until, within(longestWait, findRows(lookup, '')))
    .catch(() => undefined)
    .then(take)
  context.awaitLookup?.(taken)
}

/** Ends when the phone finds a network, after that time at the latest. */
function nextTry(pause: number, until: AbortSignal): Promise<void> {
  const wait = endingWith(until)
  const timer = setTimeout(() => wait.abort(), pause)
  watchNetwork(() => wait.abort(), wait.signal)
  return new Promise((end) => {
    wait.signal.addEventListener('abort', () => {
      clearTimeout(timer)
      end()
    })
  })
}

/** All rows of a lookup, as they were kept where the value is among them. Nothing: they can't be had. */
async function findRows(lookup: PophelpInfoRequest, value: string): Promise<readonly LookupRow[] | undefined> {
  const manner = { suggests: true }
  const answer = await lookupRows(lookup, manner)
  if (answer.kind !== 'reply') return undefined
  const kept = answer.reply
  if (!value.trim() || findValue(lookup, kept, value)) return kept
  const { VALIDATE_DATA, DATA_MODEL_NAME } = lookup.descriptor
  if (!Number(VALIDATE_DATA) || DATA_MODEL_NAME) return (await renewRows(lookup, kept, manner)) ?? kept
  // Nobody is to read that a value is missing which has just been added.
  const newest = await lookupRows(lookup, { ...manner, fresh: true })
  return newest.kind === 'reply' ? newest.reply : kept
}

/**
 * What the list says of a typed code: the very code first, then one in other letters, then one with other accents. "MU1" and "MÜ1" may be
 * two, and who has typed neither has chosen none.
 */
function findValue(lookup: PophelpInfoRequest, rows: readonly LookupRow[] = [], typed: string): LookupRow | undefined {
  if (!typed.trim()) return undefined
  const codeOf = (row: LookupRow): string => lookupValue(lookup, row).trim()
  for (const write of [String, (text: string) => text.toLowerCase(), plainText]) {
    const wanted = write(typed.trim())
    const [first, ...others] = rows.filter((row) => write(codeOf(row)) === wanted)
    if (first) return others.every((row) => codeOf(row) === codeOf(first)) ? agreement(first, others) : undefined
  }
  return undefined
}

/** Several lots may have one code: only what all of them say holds for it. */
const agreement = (first: LookupRow, others: readonly LookupRow[]): LookupRow =>
  byName(
    Object.fromEntries(Object.entries(first).map(([column, value]) => [column, others.every((row) => row[column] === value) ? value : ''])),
  )
