/*
 * Describes the requests that save one filter of an object or delete several by their names, and
 * turns such names into XML and back. Both go to the same path, where ACTION tells them apart, and
 * both leave their reply to `readYes`.
 */
import { readXml, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Change } from '../exchange.ts'
import { readYes } from '../yesOrNo.ts'
import type { SavedFilter } from './objectSearch.ts'

const path = '/vetra/WEBWXPRIARequestHandlerServlet'

/** Takes the place of the filter of that name, in capitals or not. */
export const saveFilter: Change<{ object: string; filter: SavedFilter }, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  body: 'where long',
  path,
  parameters: ({ object, filter: { name, expression, isDefault } }) => ({
    ACTION: 'SAVE_FILTER',
    OBJ_NAME: object,
    FILTER_NAME: name,
    DEFAULT_OPT: isDefault ? 'Y' : 'N',
    FILTER_STR: expression,
    dummyInt: String(Math.random()),
  }),
  read: readYes,
}

export const deleteFilters: Change<{ object: string; names: readonly string[] }, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  body: 'where long',
  path,
  // FILTER_STR holds an XML document of names here, not an expression as it does when saving.
  parameters: ({ object, names }) => ({
    ACTION: 'DELETE_FILTER',
    OBJ_NAME: object,
    FILTER_STR: writeFilterNames(names),
    dummyInt: String(Math.random()),
  }),
  read: readYes,
}

const writeFilterNames = (names: readonly string[]): string =>
  `<?xml version='1.0' encoding='utf-8'?>${writeXml('ROOT', names.map((name) => writeXml('filter_name', writeData(name))).join(''))}`

/**
 * Takes the root's children whatever they are called; a text that gives no root yields an empty
 * list.
 */
export const readFilterNames = (text: string): string[] => [...(readXml(text)?.children ?? [])].map(({ textContent }) => textContent ?? '')
