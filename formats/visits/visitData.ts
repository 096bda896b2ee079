import type { Place } from '../../kit/maps/maps.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { writeText, writeXml } from '../../kit/texts/xml.ts'
import { readPoint } from '../maps/positionText.ts'

/** Where somebody has been, and what is told of it. */
export interface Visit {
  place: Place
  /** What stands on its pin: "7" of "pinColor7". */
  label: string
  /** XML for the map's style sheet. */
  details: string
  /** The address of the place is told, too. */
  hasLocality: boolean
}

interface Visits {
  visits: Visit[]
  /** How many visits have no position that can be read. */
  placeless: number
  /** Where people were last. */
  lastPlaces: Place[]
}

type Given = Record<string, unknown>

/** A list, or an object whose names are the places in it. */
function readItems(list: unknown): Given[] {
  const items = Object(list) as Record<number, Given>
  return Object.keys(items).flatMap((_, index): Given[] => (items[index] ? [items[index]] : []))
}

const readPin = (colour: unknown): string => /^pinColor(\d+)/.exec(String(colour ?? ''))?.[1] ?? ''

function readVisit({ geo_position, marker_color, disp_locality, details }: Given): [] | [Visit] {
  const place = readPoint(String(geo_position ?? ''))
  const told = readItems(details).map(({ markerInfoXml }) => String(markerInfoXml ?? ''))
  return place ? [{ place, label: readPin(marker_color), details: told.join(''), hasLocality: disp_locality === 'yes' }] : []
}

/** None where the text is something else. */
export function readVisits(json: string): Visits {
  const { VISIT_INFO, LAST_GEO_POS_INFO } = readObject(json) ?? {}
  const given = readItems(VISIT_INFO)
  const visits = given.flatMap(readVisit)
  return {
    visits,
    placeless: given.length - visits.length,
    lastPlaces: readItems(LAST_GEO_POS_INFO).flatMap(({ last_geo_pos }) => readPoint(String(last_geo_pos ?? '')) ?? []),
  }
}

/** Those of one place together, in their order: it has one pin, for the last would hide the others. */
export function byPlace(visits: readonly Visit[], isOnePlace: (one: Place, other: Place) => boolean): Visit[][] {
  const stops: [Visit, ...Visit[]][] = []
  for (const visit of visits) {
    const stop = stops.find(([first]) => isOnePlace(first.place, visit.place))
    if (stop) stop.push(visit)
    else stops.push([visit])
  }
  return stops
}

/** What the style sheet draws of a visit. */
export function writeVisit({ details }: Visit, address?: string): string {
  const locality = address && writeXml('visit_location', writeXml('label', 'Visited Locality : ') + writeXml('value', writeText(address)))
  return `<Root>${details}${locality ?? ''}</Root>`
}
