import { endingWith } from '../../../kit/endingWith.ts'
import { busy } from '../../../kit/popups/busy.ts'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'
import type { Failure, HostChange } from '../../host/askServer.ts'
import { tellFailure, tellUser } from '../../host/messages.ts'
import { hasPosition, PlaceList } from './PlaceList.ts'
import { PlaceTimeEntityService as pteService } from './PlaceTimeEntityService.ts'

/** What the user does with his places, step by step with the server. */
export class MyPlaces {
  readonly list = new PlaceList()
  /** The place that stands open. */
  selectedPte?: PlaceRecord
  isLoading = false
  isLoaded = false
  errorMessage = ''
  #isWriting = false
  /** How often something was written: a list that was asked for before that is out of date when it comes. */
  #writings = 0

  constructor(
    private readonly changed: () => void,
    private readonly until: AbortSignal,
  ) {}

  readonly load = async (): Promise<void> => {
    if (this.isLoading) return
    this.isLoading = true
    this.changed()
    const failure = await this.#ask(this.until)
    this.isLoading = false
    if (failure) return this.#fail(failure)
    this.isLoaded = true
    this.changed()
  }

  /** The places as the server has them now. Nothing, or why they can't be had. */
  async #ask(until: AbortSignal): Promise<Failure | undefined> {
    const writings = this.#writings
    const answer = await pteService.getAllPTEData(until)
    if (answer.kind !== 'reply') return answer
    if (writings !== this.#writings) return this.#ask(until)
    this.list.userRights = pteService.getUserRights(answer.reply.userRights)
    this.list.take(answer.reply.places)
    if (this.selectedPte && !this.list.ptes.includes(this.selectedPte)) this.selectedPte = undefined
    this.changed()
    return undefined
  }

  /** Opens a place, or closes the one that is open. */
  async setOpenExpansionId(place: PlaceRecord): Promise<void> {
    if (!this.list.mayEdit(place)) return tellUser('Not authorized to edit')
    this.selectedPte = this.selectedPte === place ? undefined : place
    this.changed()
  }

  /** Nothing while another new one isn't saved. */
  addNewEntry(): PlaceRecord | undefined {
    if (this.list.unsaved) {
      void tellUser('Please save previously added entry first...')
      return undefined
    }
    this.selectedPte = this.list.add()
    this.changed()
    return this.selectedPte
  }

  change(place: PlaceRecord, values: Partial<PlaceRecord>): void {
    this.list.change(place, values)
    this.changed()
  }

  dropChanges(): void {
    this.list.dropChanges()
    this.selectedPte = undefined
    this.changed()
  }

  /** Another entity comes with another name and picture; how the user calls the place stays. */
  async entityChange(place: PlaceRecord): Promise<void> {
    const { entityType } = place
    this.change(place, { locationType: entityType, entityCode: '', entityDescr: '', imgUrl: '' })
    if (entityType !== 'H') return
    const answer = await busy('Loading...', pteService.getUserInfo, endingWith(this.until))
    // Meanwhile it may be a customer's again.
    if (place.entityType !== 'H') return
    if (answer.kind === 'failed') return this.#fail(answer)
    const { entityCode, empName } = answer.reply
    const picture = { fldValue: entityCode, objName: 'users', docAttachType: 'Profile Image', ALT_FLD_VALUE: ` ${empName}` }
    const imgUrl = `/vetra/CustomMenuImageServlet?${new URLSearchParams(picture)}`
    this.change(place, { entityCode, entityDescr: empName, imgUrl, descr: place.descr || empName })
  }

  async savePteData(place: PlaceRecord): Promise<void> {
    const isHome = place.entityType === 'H'
    // Who he is may not have come when he chose "Home".
    if (isHome && !place.entityCode) await this.entityChange(place)
    if (!place.entityCode) return isHome ? undefined : tellUser('Please choose a customer from the list.')
    if (!hasPosition(place)) return tellUser('Please look for the place on the map first.')
    const sent = { ...place }
    const answer = await this.#write('Saving...', (until) => this.#send(place, until))
    if (!answer) return
    if (answer.kind !== 'reply') return this.#fail(answer, place)
    if (!answer.reply) return this.#renew(place)
    this.list.settle(place, sent, answer.reply)
    this.#close(place)
  }

  /** Whether the server has a new one from before has to be known first: it would have it twice. */
  async #send(place: PlaceRecord, until: AbortSignal): Promise<HostChange<PlaceRecord | undefined>> {
    const { list } = this
    const failure = !place.pteId && list.sent?.place === place ? await this.#ask(until) : undefined
    if (failure) return { ...failure, kind: 'not done' }
    if (!place.pteId) list.sent = { place, values: { ...place } }
    return pteService.savePTEData(place, until)
  }

  /** A place that isn't saved is only here. */
  async deletePteData(place: PlaceRecord): Promise<void> {
    const { pteId } = place
    if (pteId) {
      const answer = await this.#write('Deleting...', (until) => pteService.deletePTEData(pteId, until))
      if (!answer) return
      if (answer.kind !== 'reply') return this.#fail(answer, place)
      this.list.remove(place)
      if (answer.reply) this.list.take(answer.reply.places)
      void pteService.syncGeofences()
    } else this.list.remove(place)
    this.#close(place)
  }

  #close(place: PlaceRecord): void {
    if (this.selectedPte === place) this.selectedPte = undefined
    this.changed()
  }

  readonly syncNotification = async (): Promise<void> => {
    const failure = await busy('Loading...', pteService.syncGeofences, endingWith(this.until))
    await (failure ? tellFailure(failure) : tellUser('Your phone knows all these places now.'))
  }

  /** Nothing, where somebody has pressed twice. */
  async #write<Answer>(text: string, work: (until: AbortSignal) => Promise<Answer>): Promise<Answer | undefined> {
    if (this.#isWriting) return undefined
    this.#isWriting = true
    const answer = await busy(text, work, new AbortController())
    this.#isWriting = false
    this.#writings++
    return answer
  }

  /** Where nobody knows what has become of a place, or the server won't have it changed, the list shows what it has. */
  async #fail(failure: Failure & { kind?: string }, place?: PlaceRecord): Promise<void> {
    this.errorMessage = failure.message
    this.changed()
    if (place && (failure.kind === 'unknown' || failure.kind === 'refused')) void this.#renew(place)
    await tellFailure(failure)
  }

  async #renew(place: PlaceRecord): Promise<void> {
    if (await this.#ask(this.until)) return
    if (!this.list.isChanged(place)) this.#close(place)
    void pteService.syncGeofences()
  }
}
