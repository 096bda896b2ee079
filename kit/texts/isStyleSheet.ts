import { readXml } from './xml.ts'

/** Its root may have either name, and any prefix or none. */
export const isStyleSheet = (text: string): boolean => ['stylesheet', 'transform'].includes(readXml(text)?.localName ?? '')
