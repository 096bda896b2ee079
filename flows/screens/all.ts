import { colleagues } from './colleagues.ts'
import { components } from './components.ts'
import { documents } from './documents.ts'
import { fieldWork } from './fieldWork.ts'
import { figures } from './figures.ts'
import { lists } from './lists.ts'
import { maps } from './maps.ts'
import { records } from './records.ts'
import { session } from './session.ts'
import type { Ways } from './steps.ts'

/**
 * Every screen and popup of the client. What holds for all of them is tried on these ways, so a new screen is a line in the file of its
 * part, and nothing else.
 */
export const ways: Ways = {
  ...session,
  ...lists,
  ...records,
  ...documents,
  ...figures,
  ...fieldWork,
  ...maps,
  ...colleagues,
  ...components,
}
