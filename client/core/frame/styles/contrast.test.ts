/*
 * Measures the contrast of colour pairs as the browser computes them, in three themes. The test
 * sets the theme on the root element, `light` turns a role's colour into its luminance, and
 * `contrast` compares two of them.
 */
import '../../../../kit/theme.css'
import './red.css'
import { afterAll, expect, test } from 'vitest'

const root = document.documentElement
afterAll(() => delete root.dataset.theme)

/** What stands on what. A word that can't be read in the sun is a field that stays empty. */
const words = [
  ...['text', 'text-soft', 'accent-text', 'danger', 'success', 'warning', 'offline'].map((role) => [role, 'surface']),
  ...['text', 'text-soft', 'accent-text'].flatMap((role) => [
    [role, 'ground'],
    [role, 'surface-sunk'],
  ]),
  ...['on-ink', 'on-ink-soft', 'on-ink-accent'].flatMap((role) => [
    [role, 'ink'],
    [role, 'ink-raised'],
  ]),
  ...[
    ['on-action', 'action'],
    ['accent-text', 'accent-tint'],
    ['text', 'accent-tint'],
    ['text-soft', 'surface-press'],
    ['surface', 'danger'],
  ],
] as [string, string][]

function light(role: string): number {
  // Expects six hex digits: "#4285f4" is cut into 42, 85 and f4.
  const hex = getComputedStyle(root).getPropertyValue(`--${role}`).trim()
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(hex.slice(at, at + 2), 16) / 255
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

function contrast(one: string, other: string): number {
  // Sorted, so the order of the arguments doesn't matter: black and white give 1.05 / 0.05 = 21
  // either way.
  const [dark = 0, bright = 0] = [light(one), light(other)].sort((a, b) => a - b)
  return (bright + 0.05) / (dark + 0.05)
}

test.each(['blue', 'orange', 'red'])('words can be read in the %s theme', (theme) => {
  root.dataset.theme = theme
  // A role without a readable colour gives NaN. `!(… >= 4.5)` lists such a pair as failing, where
  // `< 4.5` would let it pass.
  expect(words.filter(([word, ground]) => !(contrast(word, ground) >= 4.5))).toEqual([])
  expect(contrast('line-field', 'surface')).toBeGreaterThan(3)
})
