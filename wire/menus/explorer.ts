import { elementsOf, readXml, textsOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readReplyXml } from '../xmlReply.ts'

/** A line of the explorer, the favourites or the slide menu. */
export interface ExplorerMenuEntry {
  /** A root and five levels, joined by "."; 0 for the deeper levels that it doesn't use: "SFA.1.2.0.0.0". */
  id: string
  title: string
  /** The second line; favourites only. */
  comment: string
  /** The icon's file: a white drawing, for a ground in the colour of the theme. */
  icon: string
  objName: string
  objType: string
  lineNo: string
  /** "A" opens a further level. */
  kind: string
  /** "true": the entry is frozen, and the message says why. */
  freeze: string
  freezeMessage: string
  /** "Y": the user has ad-hoc access. */
  adHoc: string
}

export const entryFields = [
  ...(['id', 'title', 'comment', 'icon', 'objName', 'objType', 'lineNo'] as const),
  ...(['kind', 'freeze', 'freezeMessage', 'adHoc'] as const),
] satisfies (keyof ExplorerMenuEntry)[]

/** One "entry" for each line, in the order of the menu, an element a value. */
export const readEntries = (root: Element | undefined): ExplorerMenuEntry[] =>
  elementsOf(root, 'entry').map((entry) => textsOf(entry, entryFields))

/** Who has no entries may get some any day: a phone keeps no empty menu, and what it has kept of one serves until there are others. */
export const hasEntries = (text: string): boolean => readEntries(readXml(text)).length > 0

/** The whole tree of an application. */
export const explorer: Exchange<{ hosted: boolean }, ExplorerMenuEntry[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  parameters: ({ hosted }, { application, common }) => ({
    ACTION: 'EXPLORER',
    APPL_NAME: application.toUpperCase(),
    IS_MOBILE: 'true',
    ...(hosted ? {} : common),
  }),
  keeps: hasEntries,
  read(text) {
    const root = readReplyXml(text, 'entry')
    // The phone has the whole tree: it isn't given up for a server that says nothing.
    if (!root) throw new Error('No menu.')
    return readEntries(root)
  },
}

/** How other parts of the suite are told of an entry: `MenuItemJson`. */
export const menuDatajson = ({ title, objName, id, objType, lineNo }: ExplorerMenuEntry): string =>
  JSON.stringify({
    XMLData: { actions: [writeXml('ROOT', { BUTTON_NAME: title, OBJ_NAME: objName, MENU: id, OBJ_TYPE: objType, LINE_NO: lineNo })] },
  })
