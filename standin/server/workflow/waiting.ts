/*
 * Works out which records wait for a user's signature. `waitingFor` goes through the kinds in the
 * company's inbox, has `describe` turn each record's name into an entry with its object and rows,
 * and drops what `visitor.signatures` knows. The list isn't stored but built anew at each call, so
 * it shows the records as they are now.
 */
import type { WorkflowEntry } from '../../../wire/workflow/inbox.ts'
import { findObject, recordsFor } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import type { Waiting } from '../company.ts'
import { company } from '../readCompany.ts'
import { withOthers } from '../records/conditions.ts'
import { fillText } from '../records/readable.ts'
import type { Row } from '../records/recipes.ts'
import type { Session, Visitor } from '../visitors.ts'

/** A record that waits for the user's signature, with all that is known of it. */
export interface WaitingRecord {
  entry: WorkflowEntry
  kind: Waiting
  object: BusinessObject
  /** The rows of its forms. */
  record: Row[][]
  fill(template: string): string
}

export const entryKey = ({ ref_ser, ref_id, line_no }: Pick<WorkflowEntry, 'ref_ser' | 'ref_id' | 'line_no'>): string =>
  [ref_ser, ref_id, line_no].join(' ')

function describe(visitor: Visitor, kind: Waiting, name: string): WaitingRecord[] {
  const object = findObject(kind.object)!
  // A name is a key, or a key and a line counted from 1: "17:2" means the second line of record
  // 17, at index 1, while "17" means the whole record and gets the line number "0".
  const [key = '', line] = name.split(':')
  const record = recordsFor(visitor, object.code).whole(key)
  if (!record) return []
  const [form, lines] = object.forms
  const header = withOthers(visitor, form!.columns, record[0]![0]!)
  const part = line && withOthers(visitor, lines!.columns, record[1]![Number(line) - 1]!)
  // Where header and line share a column, the line's value wins.
  const values: Row = { ...header, ...(part || {}) }
  const fill = (template: string): string => fillText(template, values)
  const entry: WorkflowEntry = {
    obj_name: kind.unnamed === key ? '' : object.code,
    ref_ser: object.refSeries ?? '',
    ref_id: key,
    line_no: line ?? '0',
    create_date: values[kind.date] ?? '',
    image: kind.icon,
    title: kind.unnamed === key ? '' : object.title,
    text: fill(kind.text),
    actions: Object.fromEntries(Object.keys(kind.set).map((status) => [status, kind.remarks?.[status as 'S'] ?? []])),
  }
  return [{ entry, kind, object, record, fill }]
}

/** What waits for the signature of this user, until he or somebody else has signed it. */
export function waitingFor(visitor: Visitor, { user }: Session): WaitingRecord[] {
  if (!user.workflow) return []
  const all = company.inbox.flatMap((kind) => kind.records.flatMap((name) => describe(visitor, kind, name)))
  // Asks with `has`, as a signature by somebody else is stored as undefined.
  return all.filter(({ entry }) => !visitor.signatures.has(entryKey(entry)))
}
