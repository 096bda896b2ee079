/*
 * Builds the moderator's input with suggestions from the draft's people. Typing changes only the
 * name in the draft, while choosing a row sets the id as well; draft.findModerator() brings the
 * two together at saving. So a half-typed name may stand here without harm to the id chosen
 * before.
 */
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { SuggestionList } from '../../../kit/inputs/SuggestionList.ts'
import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import type { Member } from '../../../wire/social/members.ts'
import { mainEdition } from '../documents/mainEdition/mainEdition.ts'
import { drawEntity } from '../people/drawEntity.ts'
import { text } from '../texts.ts'
import type { GroupDraft } from './GroupDraft.ts'

/** The field in which a member is named who looks after the group. */
export function moderatorBox(draft: GroupDraft, until: AbortSignal): HTMLElement {
  const field = Object.assign(document.createElement('div'), { className: 'field' })
  const input = Object.assign(document.createElement('input'), {
    id: 'groupModerator',
    className: 'moderatorBox clientTextFieldEditor fontstylewidget',
    autocomplete: 'off',
    role: 'combobox',
    ariaExpanded: 'false',
    ariaAutoComplete: 'list',
    value: draft.moderatorName,
  })
  const label = Object.assign(document.createElement('label'), { htmlFor: input.id, textContent: text.moderator })
  field.append(input, label, icon(search) as Node)
  const list = new SuggestionList<Member>(input, {
    label: text.moderator,
    draw(member) {
      const row = document.createDocumentFragment()
      row.append(...drawEntity(mainEdition, member))
      return row
    },
    choose(member) {
      // Sets id and name together, which tells namesakes apart. Writing input.value fires no input
      // event, so the draft has to be told here.
      draft.chooseModerator(member)
      input.value = member.name
    },
    until,
  })
  const suggest = (): void => {
    const words = readWords(input.value)
    const rows = draft.people.filter(({ name }) => hasWords(name, words))
    // With no match the list shows a message in place of rows.
    list.show(rows, rows.length ? '' : text.nobodyFound)
  }
  input.addEventListener('input', () => {
    // The draft comes first, so that it holds the typed text even if nobody is chosen.
    draft.moderatorName = input.value
    suggest()
  })
  input.addEventListener('focus', () => {
    // A name already there is not covered with suggestions until the user types.
    if (!input.value) suggest()
  })
  input.addEventListener('blur', () => list.close())
  return field
}
