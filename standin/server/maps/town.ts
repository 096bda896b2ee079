import type { Place } from '../../../kit/maps/maps.ts'

/** A town of the company's map. */
export interface Town extends Place {
  name: string
  country: string
  /** In metres. */
  height: number
}

export type Point = readonly [x: number, y: number]

const german = [
  ...['Lindenstraße', 'Mühlgasse', 'Am Anger', 'Salzstraße', 'Bäckergasse', 'Gartenstraße', 'Kornmarkt', 'Kirchgasse'],
  ...['Färbergraben', 'Ulmenweg', 'Alte Wiese', 'Torstraße'],
]
const danish = [
  ...['Møllegade', 'Kirkestræde', 'Nørregade', 'Fiskergade', 'Algade', 'Havnegade', 'Lindevej', 'Bagergade'],
  ...['Skolegade', 'Søndergade', 'Torvet', 'Kornvej'],
]
const english = ['Mill Lane', 'Church Row', 'Barley Street', 'Quay Road', 'Orchard Way', 'Fore Street', 'Well Lane', 'Elm Road']
const streets: Record<string, readonly string[]> = {
  AT: german,
  CH: german,
  DE: german,
  DK: danish,
  GB: english,
  IE: english,
  ES: ['Calle del Molino', 'Calle Mayor', 'Plaza del Trigo', 'Calle de la Huerta', 'Paseo Alto', 'Calle del Pozo', 'Calle Nueva'],
  FR: [
    ...['Rue du Moulin', 'Rue des Lilas', 'Quai Neuf', 'Rue Haute', 'Rue du Four', 'Rue des Halles', 'Allée des Pins'],
    ...['Rue Basse', 'Rue du Puits', 'Cours Vert'],
  ],
  IT: ['Via del Mulino', 'Via dei Fornai', 'Piazza Vecchia', 'Via degli Orti', 'Via Alta', 'Via del Pozzo', 'Vicolo Lungo'],
  SE: [
    ...['Kvarngatan', 'Storgatan', 'Hamngatan', 'Kyrkogatan', 'Lindvägen', 'Södergatan', 'Bagargatan', 'Torggatan'],
    ...['Skolgatan', 'Norra Kajen'],
  ],
}

/** Between 0 and 1: chance, but the same for the same numbers. */
export function chance(...numbers: number[]): number {
  let hash = 0x811c9dc5
  for (const number of numbers) hash = Math.imul(hash ^ (number + 0x9e37), 0x01000193) ^ (hash >>> 13)
  return ((hash ^ (hash >>> 15)) >>> 0) / 2 ** 32
}

/** Pixels of the whole world at that zoom, as web maps count them. */
export function project({ lat, lon }: Place, zoom: number): Point {
  const size = 256 * 2 ** zoom
  const sine = Math.sin((lat * Math.PI) / 180)
  return [(size * (lon + 180)) / 360, size * (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI))]
}

export function placeOf([x, y]: Point, zoom: number): Place {
  const size = 256 * 2 ** zoom
  return { lat: (Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / size))) * 180) / Math.PI, lon: (x / size) * 360 - 180 }
}

/** Pixels between two streets at the zoom in which towns are laid out: about 120 m. */
export const block = 165
export const townZoom = 17
/** Blocks from the middle of a town to its edge. */
export const reach = 17

/** Which way a street runs: along the columns of the net, or along its rows. */
export type Way = 'column' | 'row'

export type Plan = ReturnType<typeof planTown>

/** Its streets are the lines of a net, bent and turned. Every fifth is a main street; a river runs through it. */
export function planTown({ name, country }: Town) {
  const seed = [...name].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 7) | 0
  const turn = (chance(seed, 1) - 0.5) * 1.1
  const [wave, otherWave] = [chance(seed, 2) * 6, chance(seed, 3) * 6]
  const bend = (x: number, y: number): Point => {
    const [u, v] = [x + 70 * Math.sin(y / 620 + wave), y + 80 * Math.sin(x / 540 + otherWave)]
    return [u * Math.cos(turn) - v * Math.sin(turn), u * Math.sin(turn) + v * Math.cos(turn)]
  }
  const line = (n: number, way: number): number => (n + (chance(seed, n, way) - 0.5) * 0.42) * block
  const names = streets[country] ?? danish
  return {
    seed,
    isMain: (n: number): boolean => n % 5 === 0,
    /** Where a column and a row cross, seen from the middle of the town. */
    node: (column: number, row: number): Point => bend(line(column, 11), line(row, 12)),
    street: (way: Way, n: number): string => names[(n + (way === 'column' ? 60 : 66)) % names.length]!,
    isBuilt: (i: number, j: number): boolean =>
      Math.hypot(i + 0.5, j + 0.5) < reach * (0.86 + 0.1 * Math.sin(Math.atan2(j, i) * 3 + wave) + 0.04 * chance(seed, i, j)),
    /** Some blocks are as long as two: not every street goes through. */
    isLong: (i: number, j: number): boolean =>
      (i + 1) % 5 !== 0 && chance(seed, i, j, 31) < 0.3 && !(i % 5 !== 0 && chance(seed, i - 1, j, 31) < 0.3),
    river: Array.from({ length: 101 }, (_, n) => bend((n - 50) * 110, 2.55 * block + 130 * Math.sin(n / 4.2 + otherWave))),
  }
}
