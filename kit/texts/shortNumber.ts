const steps = [
  [1e12, 'T'],
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const

/** For charts and tiles, where the whole number has no room: 1500 is "1.5K", 38200 is "38K". Nothing is rounded up: who has sold 999 hasn't sold 1K. */
export function formatShortNumber(number: number): string {
  if (number < 0) return `-${formatShortNumber(-number)}`
  const step = steps.find(([least]) => number >= least)
  if (!step) return String(Math.floor(number * 100 + 1e-6) / 100)
  const tenths = Math.floor(number / (step[0] / 10))
  return `${tenths < 100 ? tenths / 10 : Math.floor(tenths / 10)}${step[1]}`
}
