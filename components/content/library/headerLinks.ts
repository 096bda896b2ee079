/*
 * Turns the current choice of the library into five links for a header. Nothing is kept here:
 * after each change the caller has to build the links again, or their titles would name the wrong
 * next step. The handlers come from the caller, and a link only carries them.
 */
import ascending from 'lucide-static/icons/arrow-down-a-z.svg?raw'
import descending from 'lucide-static/icons/arrow-down-z-a.svg?raw'
import fileType from 'lucide-static/icons/file-type.svg?raw'
import files from 'lucide-static/icons/files.svg?raw'
import group from 'lucide-static/icons/group.svg?raw'
import pin from 'lucide-static/icons/pin.svg?raw'
import type { DashboardLinkInfo } from '../../../wire/figures/hosted/dashboards.ts'
import type { ContentChoice } from './ContentService.ts'

export interface HeaderLink extends DashboardLinkInfo {
  LinkTitle: string
  /** By which pages know the sign in their icon font. */
  Image: string
  LinkType: 'CL'
  handler(button?: Element): void
  drawing: string
}

/**
 * A record over all five names, so that leaving one out is a type error.
 */
type HeaderActions = Record<'sort' | 'chooseDocTypes' | 'chooseFileTypes' | 'showPinned' | 'changeGroupView', HeaderLink['handler']>

/** How the library is shown, as links: their titles say what a tap will do. */
export function headerLinks({ isDesc, isPinnedOnly, groupBy }: ContentChoice, actions: HeaderActions): HeaderLink[] {
  const link = (LinkTitle: string, Image: string, drawing: string, handler: HeaderLink['handler']): HeaderLink => ({
    LinkTitle,
    Image,
    LinkType: 'CL',
    FormNo: '1',
    handler,
    drawing,
  })
  // Sorting has three states: undefined offers the first sort, true (from Z) offers A to Z, and
  // false offers Z to A. The order of the links counts, as the tests find pin and group as the
  // last two.
  return [
    isDesc === undefined
      ? link('Sort by name', 'lumeraiconsort', ascending, actions.sort)
      : link(isDesc ? 'Sort from A to Z' : 'Sort from Z to A', 'lumeraiconsort', isDesc ? ascending : descending, actions.sort),
    link('Document types', 'lumeraicondocument', files, actions.chooseDocTypes),
    link('File types', 'lumeraiconfile', fileType, actions.chooseFileTypes),
    link(
      isPinnedOnly ? 'Show All' : 'Show Pinned',
      isPinnedOnly ? 'lumeraiconpin-active' : 'lumeraiconpin-inactive',
      pin,
      actions.showPinned,
    ),
    link(groupBy === 'docContent' ? 'Group By Association' : 'Group By Document Type', 'lumeraicongroup', group, actions.changeGroupView),
  ]
}
