const number = /^[-+]?(?:\d[\d,]*\.?\d*|\.\d+)(?:e[-+]?\d+)?$/i

/** A figure of the server, a number or its text ("1,250.75"); nothing where it has something else. */
export function readFigure(value: unknown): number | undefined {
  if (typeof value === 'number') return Number.isFinite(value) ? value : undefined
  const text = typeof value === 'string' ? value.trim() : ''
  return number.test(text) ? Number(text.replaceAll(',', '')) : undefined
}

/** A figure of a total; nothing where there is none. One that can't be read, such as "(200.00)", is NaN, for without it any total would be wrong. */
export const summedFigure = (value: unknown): number | undefined =>
  readFigure(value) ?? (/\d/.test(String(value ?? '')) ? Number.NaN : undefined)

/** A figure to be reckoned with: what is left empty counts as 0, and a text that is no number stops the reckoning. */
export function countedFigure(text = ''): number {
  const figure = text.trim() ? readFigure(text) : 0
  if (figure === undefined) throw new Error(`"${text}" is no number.`)
  return figure
}
