/*
 * Offers under a search box what its user has searched for before, narrowed by what the box says.
 * The first call for a box builds the list and its listeners and loads the searches; a later call
 * only loads them again. Loading offers at once what is there already, then asks the server and
 * offers anew with its reply.
 */
import { SuggestionList } from '../../../kit/inputs/SuggestionList.ts'
import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import { topSearches } from '../../../wire/search/topSearches.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { keptByConnection } from '../../core/storage/connectionKey.ts'
import { text } from '../texts.ts'

interface Manner {
  choose(words: string): void
  until: AbortSignal
}

const known = new WeakMap<HTMLInputElement, () => void>()

/** When the user comes to the box: what he has searched for most is offered, and less of it with each letter. */
export function suggestSearches(box: HTMLInputElement, object: string, { choose, until }: Manner): void {
  // A later call goes on with the list, `choose` and `until` of the first one; its own are not
  // looked at.
  const before = known.get(box)
  if (before) {
    before()
    return
  }
  let searches: readonly string[] = []
  const list = new SuggestionList<string>(box, { label: text.earlier, draw: (one) => document.createTextNode(one), choose, until })
  const offer = (): void => {
    const words = readWords(box.value)
    const fitting = searches.filter((one) => one !== box.value.trim() && hasWords(one, words))
    // The reply may come when the user has left the box already: nothing opens then.
    if (fitting.length && box === document.activeElement) list.show(fitting)
    else list.close()
  }
  const load = async (): Promise<void> => {
    offer()
    const kept = keptByConnection(`SEARCH_TOP_${object}_${session.user.userID}`)
    // He may have searched for something else since they were kept.
    const answer = await ask(topSearches, { object }, { ...kept, fresh: true, busy: false, signal: until })
    // Without a reply the searches from before stay on offer.
    if (answer.kind === 'reply') searches = answer.reply
    offer()
  }
  known.set(box, () => void load())
  box.addEventListener('input', offer, { signal: until })
  box.addEventListener('blur', () => list.close(), { signal: until })
  void load()
}
