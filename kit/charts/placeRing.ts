import type { Chart } from './Chart.ts'
import { letterSize } from './look.ts'

// In pixels: how large a ring becomes where nobody says how high it is, and the room around it.
const usualRadius = 78
const edge = 6
/** Between two names. */
export const gapOfNames = 14

interface PlacedRing {
  radius: number
  middle: [x: number, y: number]
  /** How high all of it is. */
  height: number
  names?: { left: number; top: number | 'middle'; width: number; height: number }
}

/** Where a ring and the names of its slices stand: beside each other, or where that is too narrow, below. A given height may have no room for them. */
export function placeRing({ categories, settings = {} }: Chart, width: number, given?: number): PlacedRing {
  const isNamed = settings.legend ?? true
  const letter = letterSize()
  // Six names are in sight at once; the others are turned to.
  const most = 6 * (letter + gapOfNames)
  const usual = 2 * (usualRadius + edge)
  const largest = (given ?? usual) / 2 - edge
  const least = Math.min(usualRadius, largest)
  // In less width no name can be read; a ring that is larger than usual leaves them more.
  if (isNamed && width > 2 * least + 8 * letter) {
    const radius = Math.min(largest, Math.max(least, width / 2 - 7 * letter))
    const [left, height] = [2 * radius + 24, given ?? usual]
    const names = { left, top: 'middle' as const, width: width - left, height: height - 2 * edge }
    return { radius, middle: [radius + 4, height / 2], height, names }
  }
  const ring = Math.min(usual, width)
  const below = Math.min(categories.length * (letter + gapOfNames), most)
  const both = ring + below + edge
  if (isNamed && both <= (given ?? both)) {
    const names = { left: 0, top: ring, width, height: below }
    return { radius: ring / 2 - edge, middle: [width / 2, ring / 2], height: given ?? both, names }
  }
  const height = given ?? ring
  return { radius: Math.min(width, height) / 2 - edge, middle: [width / 2, height / 2], height }
}
