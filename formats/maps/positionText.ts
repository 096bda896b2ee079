import type { Place } from '../../kit/maps/maps.ts'

/** Where a map stands as long as nobody has chosen a place. */
export const defaultPlace: Place = { lat: 51.477928, lon: -0.001545 }

/** Near enough to read the names of the streets, and to see the houses. */
export const closeUp = 17

const number = /^[+-]?(\d+\.?\d*|\.\d+)$/
const readDegrees = (text: string, most: number): number => {
  const degrees = number.test(text.trim()) ? Number(text) : Number.NaN
  return Math.abs(degrees) <= most ? degrees : Number.NaN
}

/** Nothing for what isn't a latitude and a longitude. */
export function readPlace(latitude = '', longitude = ''): Place | undefined {
  const place = { lat: readDegrees(latitude, 90), lon: readDegrees(longitude, 180) }
  return Number.isNaN(place.lat + place.lon) ? undefined : place
}

/** As maps get it from the server: whatever stands behind the longitude, such as a height, is left out. */
export function readPoint(value: string): Place | undefined {
  const [latitude, longitude] = withoutBrackets(value).split(',')
  return readPlace(latitude, longitude)
}

const withoutBrackets = (value: string): string => value.replace('(', '').replace(')', '')

/** "(51.477928, -0.001545)", also without brackets or blanks. */
export function readPosition(value: string): Place | undefined {
  const [latitude, ...longitude] = withoutBrackets(value).split(',')
  return readPlace(latitude, longitude.join(','))
}

/** Six decimals are a step of ten centimetres. */
export const writeDegrees = ({ lat, lon }: Place): string => [lat, lon].map((degrees) => String(Number(degrees.toFixed(6)))).join(', ')
export const writePosition = (place: Place): string => `(${writeDegrees(place)})`

/** What a form says of it. */
export const positionWords = (value: string): string => (readPosition(value) ? withoutBrackets(value).trim() : value)
