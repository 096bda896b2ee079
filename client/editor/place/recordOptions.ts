import paperclip from 'lucide-static/icons/paperclip.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { canFollow, followLink } from '../../feeds/actions/followLink.ts'
import { performActionOnSelectedFeeds } from '../../feeds/actions/performActionOnSelectedFeeds.ts'
import { getActionImg, setIconLabel } from '../../objects/actions/linkIcons.ts'
import { asksFirst, canPerform, editorMode } from '../../objects/actions/performAction.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import type { Editor } from '../Editor.ts'
import { hasAttachments, sidePnlAttachment } from '../steps/attachments.ts'
import { text } from '../texts.ts'

export interface RecordOption {
  title: string
  icon: () => Node
  /** The user is asked first. */
  isGrave?: boolean
  run: () => unknown
}

/** What can be done with the open record beside filling it in: its attachments, and what the server lists for the form. */
export function recordOptions(editor: Editor): RecordOption[] {
  const { details, place } = editor
  if (!('over' in place)) return []
  const links = details.getLinkActionInfoBeans(place.formNo).filter((link) => canFollow(link) && leadsElsewhere(editor, link))
  const actions = details.getActionInfoBeans(place.formNo).filter((action) => canPerform(action) && isHarmless(editor, action))
  return [
    ...(hasAttachments(editor) ? [{ title: text.attachments, icon: () => icon(paperclip), run: () => sidePnlAttachment(editor) }] : []),
    ...[...actions.filter(editorMode), ...actions.filter((action) => !editorMode(action))].map((action) => toOption(editor, action)),
    ...links.map((link) => ({
      title: link.title,
      icon: () => setIconLabel(link, details.name),
      run: () => performObjLinkAction(editor, link),
    })),
  ]
}

/** Whoever fills in a record needs no link to edit it, nor to begin another. */
const leadsElsewhere = ({ mode, details }: Editor, { targetObject }: LinkActionInfoBean): boolean =>
  mode === 'V' || ![details.name, ''].includes(targetObject.trim())

/** What the server changed now would be undone by the end of the transaction. */
const isHarmless = ({ mode }: Editor, { title }: ActionInfoBean): boolean => mode === 'V' || (mode === 'E' && title.trim() === 'View Audit')

const toOption = (editor: Editor, action: ActionInfoBean): RecordOption => ({
  title: action.title,
  icon: () => getActionImg(action, editor.details.name),
  isGrave: asksFirst(action),
  run: () => perform(editor, action),
})

/** Opens where a link leads, for the open record. */
export function performObjLinkAction({ entry, keys }: Editor, link: LinkActionInfoBean): void {
  const page = currentPage()
  if (page) void followLink({ object: entry.object.name, page }, link, keys ? [{ key: keys }] : [])
}

/** To edit the record takes the place of looking at it, and what the server has changed isn't shown here any more. */
async function perform(editor: Editor, action: ActionInfoBean): Promise<void> {
  const { entry, details, keys, subFormRows } = editor
  const row = { key: keys, keyNames: keyFieldNames(details), index: 0, data: subFormRows.get(1)[0] ?? {} }
  if (editorMode(action) === 'E') editor.leave()
  await performActionOnSelectedFeeds({ entry: entry.object, details }, action, [row], () => {
    if (editor.mode === 'V') editor.leave()
    return false
  })
}
