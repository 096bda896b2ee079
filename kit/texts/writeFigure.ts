const formats = new Map<string, Intl.NumberFormat>()

/** To make a format takes longer than to use it. */
function formatOf(least: number, most: number): Intl.NumberFormat {
  const key = `${least}-${most}`
  const known = formats.get(key) ?? new Intl.NumberFormat('en', { minimumFractionDigits: least, maximumFractionDigits: most })
  formats.set(key, known)
  return known
}

/**
 * A figure with its thousands apart, as the server writes it, whatever language its user speaks. `most`: decimals of a more precise one. Long
 * ones come as text, for as numbers their last digits would be others.
 */
export const writeFigure = (value: number | string, decimals = 0, most = decimals): string =>
  formatOf(decimals, most).format(value as `${number}`)
