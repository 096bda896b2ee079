import { plainText, readWords } from '../../../kit/texts/plainText.ts'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'

/** Values that the client gives until the server writes its own. */
const client = 'OREL'

export const hasPosition = ({ geoPos }: PlaceRecord): boolean => {
  const [lat, lng] = geoPos.split(',').map(Number)
  return Number.isFinite(lat) && Number.isFinite(lng) && (lat !== 0 || lng !== 0)
}

/** The places of the server, with all that its user has entered and not saved yet. */
export class PlaceList {
  ptes: readonly PlaceRecord[] = []
  userRights: ReadonlySet<string> = new Set()
  /** Changed ones, each with what the server has. */
  readonly #changed = new Map<PlaceRecord, PlaceRecord>()

  get mayAdd(): boolean {
    return this.#may('A')
  }

  mayEdit = ({ pteId }: PlaceRecord): boolean => !pteId || this.#may('E')

  #may = (right: string): boolean => this.userRights.has(right) || this.userRights.has('*')

  /** The new one: there is one at a time. */
  get unsaved(): PlaceRecord | undefined {
    return this.ptes.find(({ pteId }) => !pteId)
  }

  isChanged = (place: PlaceRecord): boolean => this.#changed.has(place)

  change(place: PlaceRecord, values: Partial<PlaceRecord>): void {
    if (!this.isChanged(place)) this.#changed.set(place, { ...place })
    Object.assign(place, values)
  }

  get hasEntry(): boolean {
    return this.#changed.size > 0
  }

  dropChanges(): void {
    for (const [place, known] of this.#changed) Object.assign(place, known)
    this.#changed.clear()
    this.ptes = this.ptes.filter(({ pteId }) => pteId)
  }

  add(): PlaceRecord {
    const now = new Date()
    const place: PlaceRecord = {
      entityType: 'C',
      locationType: 'C',
      entityCode: '',
      entityDescr: '',
      geoPos: '0,0',
      descr: '',
      imgUrl: '',
      recStat: 'Y',
      addUser: client,
      addTerm: client,
      addDate: now,
      chgUser: client,
      chgTerm: client,
      chgDate: now,
      userId: client,
    }
    this.ptes = [...this.ptes, place]
    return place
  }

  remove(gone: PlaceRecord): void {
    this.ptes = this.ptes.filter((place) => place !== gone)
    this.#changed.delete(gone)
  }

  /** What the server has now. What its user has changed meanwhile stays as he has left it. */
  take(places: readonly PlaceRecord[]): void {
    const own = [...this.#changed.keys()]
    const known = places.map((place) => own.find(({ pteId }) => pteId === place.pteId) ?? place)
    this.ptes = this.unsaved ? [...known, this.unsaved] : known
  }

  /** Saved; unless somebody has gone on writing, it is as the server has it. */
  settle(place: PlaceRecord, sent: PlaceRecord, saved: PlaceRecord): void {
    const isSame = JSON.stringify(place) === JSON.stringify(sent)
    Object.assign(place, isSame ? saved : { pteId: saved.pteId })
    if (isSame) this.#changed.delete(place)
    else this.#changed.set(place, saved)
  }

  /** A new place among those that the server has, where its answer was lost. */
  findSaved({ entityCode, geoPos, descr }: PlaceRecord, places: readonly PlaceRecord[]): PlaceRecord | undefined {
    const isKnown = ({ pteId }: PlaceRecord): boolean => this.ptes.some((place) => place.pteId === pteId)
    return places.find((one) => !isKnown(one) && one.entityCode === entityCode && one.geoPos === geoPos && one.descr === descr.trim())
  }

  /** Those that hold all words; the new one is always among them. */
  find(text: string): readonly PlaceRecord[] {
    const words = readWords(text)
    return this.ptes.filter(({ pteId, descr, entityDescr }) => {
      const name = plainText(`${descr}\n${entityDescr}`)
      return !pteId || words.every((word) => name.includes(word))
    })
  }
}
