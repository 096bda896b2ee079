import eye from 'lucide-static/icons/eye.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { isYes } from '../../../wire/flags.ts'
import { canOpen } from '../../core/screens.ts'
import { text } from '../texts.ts'
import type { Acted } from './Acted.ts'
import { isDone } from './changeOf.ts'
import { canFollow, followLink, leadsToOwn } from './followLink.ts'
import { getActionImg, setIconLabel } from './linkIcons.ts'
import { asksFirst, asksUser, canPerform, editorMode, fillsForm, isEnabled } from './performAction.ts'
import { viewSelectedRows } from './viewSelectedRows.ts'

/** One thing that can be done with records. */
export interface RecordOption {
  title: string
  icon: () => Node
  /** It can be done with several records at once. */
  forSeveral: boolean
  /** The user is asked first, for he may lose something. */
  isGrave: boolean
  /** Of the links the one that the server would have followed at once. */
  autoInvoke?: boolean
  run: () => unknown
}

/** What a room above offers for records; nothing where it can't. */
type Addition = (acted: Acted) => RecordOption | undefined
const additions: Record<string, Addition> = {}

/** Rooms above add what is theirs, such as comments: each by its own name, so that none stands there twice. */
export const addRecordOptions = (list: Record<string, Addition>): void => void Object.assign(additions, list)

interface Offer {
  /** The forms whose actions and links are meant; "99" stands for the whole record. */
  forms: readonly (string | number)[]
  /** Which of the links are among them; none, where they stand elsewhere. */
  links?: (link: LinkActionInfoBean) => boolean
  /** One row of the record is meant. What rooms above add is for the whole record, and stands there. */
  ofRow?: boolean
  run: (action: ActionInfoBean) => unknown
}

/** All that can be done with records, wherever they stand. One record is opened most of the time, several are there to be worked on. */
export function recordOptions(acted: Acted, { forms, links, ofRow, run }: Offer): RecordOption[] {
  const { details, records } = acted
  const actions = forms.flatMap((form) => details.getActionInfoBeans(form)).filter((action) => isOffered(acted, action))
  const toOption = (action: ActionInfoBean): RecordOption => ({
    title: action.title,
    icon: () => getActionImg(action, details.name),
    forSeveral: action.multiRowOpt.trim() === '1',
    isGrave: asksFirst(action),
    run: () => run(action),
  })
  const opening = actions.filter(editorMode).map(toOption)
  if (!acted.mode && canOpen('editor') && !actions.some((action) => editorMode(action) === 'V')) opening.unshift(view(acted))
  const changing = actions.filter((action) => !editorMode(action)).map(toOption)
  const others = [
    ...(ofRow ? [] : Object.values(additions)).flatMap((offer) => offer(acted) ?? []),
    ...(links ? forms.flatMap((form) => details.getLinkActionInfoBeans(form)) : [])
      .filter((link) => links?.(link) && canFollow(link, details) && leadsElsewhere(acted, link))
      .map((link) => linkOption(acted, link)),
  ]
  return [...(records.length > 1 ? [...changing, ...opening] : [...opening, ...changing]), ...others]
}

function isOffered({ details, records, mode }: Acted, action: ActionInfoBean): boolean {
  const isEdited = mode === 'A' || mode === 'E'
  if (asksUser(action) || (isEdited && fillsForm(action))) return isEnabled(action) && isEdited
  if (!canPerform(action) || isDone(action, details.object, records)) return false
  // A new record is begun from the list, not from its rows.
  if (!mode) return editorMode(action) !== 'A'
  // What the server changed while its user fills in the record would be undone by the end of the transaction.
  return mode === 'V' || (mode === 'E' && action.title.trim() === 'View Audit')
}

/** Whoever fills in a record needs no link to edit it, nor to begin another. */
const leadsElsewhere = ({ mode, details }: Acted, link: LinkActionInfoBean): boolean =>
  !mode || mode === 'V' || !leadsToOwn(link, details.name)

const view = (acted: Acted): RecordOption => ({
  title: text.view,
  icon: () => icon(eye),
  forSeveral: true,
  isGrave: false,
  run: () => viewSelectedRows(acted),
})

const linkOption = (acted: Acted, link: LinkActionInfoBean): RecordOption => ({
  title: link.title,
  icon: () => setIconLabel(link, acted.details.name),
  forSeveral: false,
  isGrave: false,
  autoInvoke: isYes(link.autoInvoke),
  run: () => followLink(acted, link),
})
