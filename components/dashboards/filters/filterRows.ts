import { filter, firstValueFrom } from 'rxjs'
import { ofUser } from '../../../kit/ofUser.ts'
import { PophelpService } from '../../host/lookups/PophelpService.ts'
import { readLookupItem } from '../../host/lookups/readLookupItem.ts'

const known = ofUser(() => new Map<string, Promise<ReadonlyMap<string, string>>>())

/** What the codes of a lookup mean, so that its user reads "Germany" and not "DE". */
export function wordsOf(dataSource: string): Promise<ReadonlyMap<string, string>> {
  const words = known().get(dataSource) ?? loadWords(dataSource)
  known().set(dataSource, words)
  return words
}

async function loadWords(dataSource: string): Promise<ReadonlyMap<string, string>> {
  const reply = await firstValueFrom(PophelpService.getRows(dataSource).pipe(filter(({ kind }) => kind !== 'loading')))
  if (reply.kind !== 'rows') known().delete(dataSource) // with a network there may be words
  const items = reply.kind === 'rows' ? reply.rows.map(readLookupItem) : []
  return new Map(items.map(({ id, label }) => [id, label]))
}
