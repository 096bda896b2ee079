import { ofUser } from '../../kit/ofUser.ts'

const given = ofUser(
  () => new Set<string>(),
  (names) => {
    for (const name of names) Reflect.deleteProperty(window, name)
  },
)

/** Values of the signed-in user that a component reads from the page; they go with him. */
export function giveToPage(values: Record<string, unknown>): void {
  for (const name of Object.keys(values)) given().add(name)
  Object.assign(window, values)
}
