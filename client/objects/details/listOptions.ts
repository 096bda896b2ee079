import { within } from '../../../kit/within.ts'
import { type FormMetadata, writeOptions } from '../../../wire/details/formMetadata.ts'
import { fillListBoxFromDataModel } from '../lookup/fillListBoxFromDataModel.ts'

/** In milliseconds: who fills in a form shouldn't wait longer for the words in its lists. */
const longest = 2000

/** The layouts some of whose lists are still without their options. */
const coming = new WeakMap<FormMetadata, Promise<unknown>>()

/**
 * Fetches what can be chosen in lists that have a file of their own, and puts it where the layout's own options stand: so nobody has to
 * know the difference. Nobody is told of a file that doesn't come: the field asks for it again when it is entered.
 */
export function sendForOptions(layout: FormMetadata): void {
  const hasOptions = (column: string): boolean => layout.table_column.some(({ name, values }) => name === column && values)
  // Fields with a format of their own have something else in their files.
  const isList = (format: string): boolean => !format || format === '[multiInput]'
  const lists = layout.ColumnObject.filter(({ name, source, format }) => source && isList(format) && !hasOptions(name))
  if (!lists.length || coming.has(layout)) return
  const work = Promise.all(lists.map(({ name, source }) => addOptions(layout, name, source)))
  coming.set(layout, work)
  void work.finally(() => coming.delete(layout))
}

async function addOptions(layout: FormMetadata, name: string, source: string): Promise<void> {
  const answer = await fillListBoxFromDataModel(source, { unattended: true })
  if (answer.kind !== 'reply') return
  const before = layout.table_column.find((one) => one.name === name)
  const column = { key: '', ...before, name, values: writeOptions(answer.reply) }
  // Whoever has read the columns before sees by the new list that there is more.
  layout.table_column = [...layout.table_column.filter((one) => one !== before), column]
}

/** Ends when all have come that are on their way; nothing where none are. */
export const comingOptions = (layout: FormMetadata): Promise<unknown> | undefined => coming.get(layout)

/** The same for a form, which doesn't wait for ever. */
export async function awaitOptions(layout: FormMetadata): Promise<void> {
  const options = comingOptions(layout)
  if (options) await within(longest, options).catch(() => {})
}
