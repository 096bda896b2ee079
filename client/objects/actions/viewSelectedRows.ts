import { makeScreen, type Screens } from '../../core/screens.ts'
import type { Acted } from './Acted.ts'

/** One page a record: "Back" leads through them to where the user was. */
export async function viewSelectedRows({ entry: object, records, from }: Acted, mode: Screens['editor']['mode'] = 'V'): Promise<void> {
  let below = from()
  for (const { key: keys } of records) {
    const page = await makeScreen('editor', { object, mode, keys }, below)
    page?.enter()
    below = page ?? below
  }
}
