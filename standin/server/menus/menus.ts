/*
 * Flattens the menu tree of an application into a list of entries and writes them as XML. The
 * explorer gets the whole list, the favourites only those entries that carry a favourite text;
 * both start from the same walk through the tree.
 */
import { writeXml } from '../../../kit/texts/xml.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { writeListXml } from '../../../wire/xmlReply.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { type MenuItem, menuLevels } from '../company.ts'
import { company } from '../readCompany.ts'

/** All entries below a place in the tree, each before its own. */
function entriesOf(items: MenuItem[], root: string, above: number[] = []): ExplorerMenuEntry[] {
  return items.flatMap((item, index) => {
    // Positions count from 1 because 0 fills the unused levels. If menuLevels were 5, the first
    // entry below the second would end in 2.1.0.0.0. A tree deeper than menuLevels fails with a
    // RangeError, as the fill gets a negative length.
    const levels = [...above, index + 1]
    const object = company.objects.find(({ code }) => code === item.object)
    const entry: ExplorerMenuEntry = {
      id: [root, ...levels, ...Array<number>(menuLevels - levels.length).fill(0)].join('.'),
      title: item.title ?? object?.title ?? '',
      comment: item.favourite ?? '',
      icon: item.icon ?? '',
      objName: item.object ?? item.page ?? item.component ?? '',
      objType: object?.type ?? (item.page ? 'I' : item.component ? 'A' : ''),
      lineNo: String(index + 1),
      kind: item.entries ? 'A' : '',
      freeze: String(Boolean(item.freeze)),
      freezeMessage: item.freeze ?? '',
      adHoc: item.adHoc ? 'Y' : '',
    }
    return [entry, ...entriesOf(item.entries ?? [], root, levels)]
  })
}

/**
 * The name is matched in capitals, and an unknown application has an empty menu.
 */
const menuOf = ({ values: { APPL_NAME = '' } }: Asked): ExplorerMenuEntry[] =>
  entriesOf(company.menus[APPL_NAME.toUpperCase()] ?? [], APPL_NAME.toUpperCase())
const writeEntries = (entries: ExplorerMenuEntry[]): string[] => entries.map((entry) => writeXml('entry', { ...entry }))

/**
 * The comment carries the favourite text, so the explorer blanks it and the favourites filter by
 * it.
 */
export const menus: SessionAnswers = {
  'RIAWizardHandlerServlet EXPLORER': (asked) =>
    writeXml('Reply', writeEntries(menuOf(asked).map((entry) => ({ ...entry, comment: '' }))).join('')),
  'MZynFavouriteServlet FAVOURITE': (asked) => writeListXml(writeEntries(menuOf(asked).filter(({ comment }) => comment))),
}
