import { company } from '../readCompany.ts'
import type { Visitor } from '../visitors.ts'

/** What a document is called where it was added first; its id where nobody knows. */
export function documentName({ attached }: Visitor, id: string): string {
  const known = [...attached.values(), ...company.objects.map(({ documents = [] }) => documents)].flat()
  return known.find((one) => one.id === id)?.name ?? id
}
