/*
 * Lets a user change a circle or make a new one. `editCircle` first asks the server for a known
 * circle and puts it into a `CircleDraft`; the two tabs of the form write straight into that
 * draft, and saving sends it. Whether there is a `before` in the draft decides between making and
 * changing. The page that opened the editor is told as soon as the server has the change or may
 * have it.
 */
import { changeCircle, makeCircle, oneCircle } from '../../../wire/social/circles.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content, WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { type Changed, change } from '../../core/requests/change.ts'
import { drawAbout } from '../people/drawAbout.ts'
import { drawSwitch } from '../people/drawSwitch.ts'
import { EditForm } from '../people/EditForm.ts'
import { MemberList } from '../people/MemberList.ts'
import { text } from '../texts.ts'
import { CircleDraft } from './CircleDraft.ts'

/** Where its owner says what a circle is and who belongs to it. */
class CircleEditor {
  readonly #form: EditForm

  constructor(
    private readonly draft: CircleDraft,
    /** The circle has changed, or may have. */
    private readonly changed: () => void,
  ) {
    this.#form = new EditForm({
      title: draft.before?.name ?? text.newCircle,
      tabs: [
        { title: text.circle, draw: () => this.#drawAbout() },
        { title: text.users, draw: () => members.element, bar: () => (draft.circle.name.trim() ? '' : text.wrongCircleName) },
      ],
      isChanged: () => draft.isChanged,
      save: () => this.#save(),
    })
    // Has to come after the form, whose `closed` signal it needs. The tabs above already refer to
    // `members`, which works because their functions run only later; called during the form's
    // construction, they would throw.
    const members = new MemberList(draft.members, { title: text.addToCircle, kinds: ['U'], until: this.#form.closed })
  }

  show(until: AbortSignal): void {
    this.#form.show(until)
  }

  #drawAbout(): Content {
    const { circle } = this.draft
    const picture = { documentType: 'Circle Image', record: 'CIRCLEIMG', chosen: () => this.#form.redraw(), until: this.#form.closed }
    const acceptance = drawSwitch('needsAcceptance', text.acceptance, circle.needsAcceptance, (isOn) => {
      // `circle` is the draft's own copy, so this alone makes `isChanged` true, and switching back
      // makes it false again.
      circle.needsAcceptance = isOn
    })
    return drawAbout(circle, { name: text.circleName, description: text.circleDescription }, { ...picture, isSquare: true }, acceptance)
  }

  async #save(): Promise<boolean> {
    const { draft } = this
    // The bar of the second tab checks the name too, but this is what keeps a circle named with
    // blanks only from being sent.
    if (!draft.circle.name.trim()) {
      await ZynAlert.showAlert(text.noCircleName)
      return false
    }
    // A known circle without changes counts as saved, and no request leaves.
    if (draft.before && !draft.isChanged) return true
    const answer = await (draft.before ? this.#modifyCircleData(draft.before) : this.#addCircleData())
    // With 'unknown' the server may have the change although no answer came: the page is told, so
    // that it can look again, but the form still hears false.
    if (answer.kind === 'reply' || answer.kind === 'unknown') this.changed()
    if ('message' in answer) await ZynAlert.showAlert(answer.message)
    return answer.kind === 'reply'
  }

  /**
   * A new circle goes out with all its members; a known one, below, with what it was before and
   * only the members added and removed.
   */
  #addCircleData = (): Promise<Changed<void>> =>
    change(makeCircle, { circle: this.draft.circle, members: this.draft.members.all }, { busy: text.saving, unsure: text.maybeMade })

  #modifyCircleData = (before: NonNullable<CircleDraft['before']>): Promise<Changed<void>> =>
    change(changeCircle, this.draft.change(before), { busy: text.saving, unsure: text.maybeChanged })
}

/** Opens the editor over a page: for one of the user's circles, or for a new one. */
export async function editCircle(page: WallToWallPanel, changed: () => void, id?: string): Promise<void> {
  // Without an id there is nothing to ask, and the draft starts empty. Leaving the page ends the
  // request.
  const known = id ? await ask(oneCircle(id), undefined, { signal: page.left }) : undefined
  // Without the circle as the server knows it no editor opens, for changes are worked out against
  // that state.
  if (known && known.kind !== 'reply') {
    if ('message' in known) await ZynAlert.showAlert(known.message)
    return
  }
  new CircleEditor(new CircleDraft(known?.reply.circle, known?.reply.members ?? []), changed).show(page.left)
}
