const formats = new Map<number, Intl.NumberFormat>()

/** A figure with its thousands apart, in English as all components speak it. */
export function writeFigure(value: number, decimals = 0): string {
  const known = formats.get(decimals) ?? new Intl.NumberFormat('en', { minimumFractionDigits: decimals, maximumFractionDigits: decimals })
  formats.set(decimals, known)
  return known.format(value)
}
