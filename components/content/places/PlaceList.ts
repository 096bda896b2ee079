import { plainText, readWords } from '../../../kit/texts/plainText.ts'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'

/** Values that the client gives until the server writes its own. */
const client = 'OREL'

export const hasPosition = ({ geoPos }: PlaceRecord): boolean => {
  const [lat, lng] = geoPos.split(',').map(Number)
  return Number.isFinite(lat) && Number.isFinite(lng) && (lat !== 0 || lng !== 0)
}

/** Servers write positions in ways of their own: "55.676,12.568000". Five decimals are a metre. */
const roundPosition = ({ geoPos }: PlaceRecord): string =>
  geoPos
    .split(',')
    .map((degrees) => Number(degrees).toFixed(5))
    .join()

/** Whether both say the same of what its user enters. The server may know more of the place. */
const isSame = (one: PlaceRecord, other: PlaceRecord): boolean =>
  one.entityCode.trim() === other.entityCode.trim() &&
  roundPosition(one) === roundPosition(other) &&
  one.descr.trim() === other.descr.trim()

/** The places of the server, with all that its user has entered and not saved yet. */
export class PlaceList {
  ptes: readonly PlaceRecord[] = []
  userRights: ReadonlySet<string> = new Set()
  /** A new one that was sent, and what was sent of it: the server may have that although no answer has come. */
  sent?: { place: PlaceRecord; values: PlaceRecord }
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
    const known = this.#changed.get(place) ?? { ...place }
    Object.assign(place, values)
    if (JSON.stringify(place) === JSON.stringify(known)) this.#changed.delete(place)
    else this.#changed.set(place, known)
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

  /** What the server has now. What its user has changed meanwhile stays as he has left it, also where the server doesn't list it. */
  take(places: readonly PlaceRecord[]): void {
    const { sent } = this
    const all = places.map((saved) => {
      const isNew = sent && !sent.place.pteId && isSame(sent.values, saved)
      const own = this.ptes.find(({ pteId }) => pteId === saved.pteId) ?? (isNew ? sent.place : undefined)
      if (own) this.#settle(own, saved, !this.isChanged(own) || isSame(own, saved))
      return own ?? saved
    })
    const isOwn = (place: PlaceRecord): boolean => !place.pteId || this.isChanged(place)
    this.ptes = [...all, ...this.ptes.filter((place) => isOwn(place) && !all.includes(place))]
  }

  /** Saved; unless somebody has gone on writing, it is as the server has it. */
  settle(place: PlaceRecord, sent: PlaceRecord, saved: PlaceRecord): void {
    this.#settle(place, saved, isSame(place, sent))
  }

  #settle(place: PlaceRecord, saved: PlaceRecord, isSaved: boolean): void {
    Object.assign(place, isSaved ? saved : { pteId: saved.pteId })
    if (isSaved) this.#changed.delete(place)
    else this.#changed.set(place, saved)
  }

  /** The places that hold all words; a new one is always among them. */
  find(text: string): readonly PlaceRecord[] {
    const words = readWords(text)
    return this.ptes.filter(({ pteId, descr, entityDescr }) => {
      const name = plainText(`${descr}\n${entityDescr}`)
      return !pteId || words.every((word) => name.includes(word))
    })
  }
}
