import type { Section, Within } from '../../core/frame/sections.ts'

const length = 4
/** How a path begins that names a section; notifications, start menus and links carry them as they stand here. */
const prefixes = new Map<string, Section['name']>([
  ['WOR.', 'Workflow'],
  ['EXP.', 'Explorer'],
  ['FAV.', 'Favourite'],
  ['SOC.', 'Social'],
  ['DAS.', 'Dashboard'],
  // A way through the explorer, folder by folder
  ['MEN.', 'Explorer'],
  // A page of the dashboard
  ['PAG.', 'Dashboard'],
])

/** The section that a path names, and what it is to show there. */
export function readRedirectPath(text: string): { section?: Section['name']; within?: Within } {
  const section = prefixes.get(text.slice(0, length))
  const rest = text.slice(length)
  if (section === 'Workflow') return { section, within: { path: rest } }
  if (section === 'Explorer') return { section, within: { menu: rest } }
  if (section === 'Social') return { section, within: readSharing(rest) }
  // "PAG.3"
  const page = Number(rest)
  return section === 'Dashboard' && page ? { section, within: { page } } : { section }
}

/** "<group>~DOC_IDS~<ids>~FILE_NAMES~<names>". Without documents to share no group is opened. */
function readSharing(text: string): Within {
  const [group, shared] = text.split('~DOC_IDS~')
  const [documents, files] = shared?.split('~FILE_NAMES~') ?? []
  return shared === undefined ? {} : { group, documents, files }
}
