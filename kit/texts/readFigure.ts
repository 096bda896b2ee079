const number = /^[-+]?(?:\d[\d,]*\.?\d*|\.\d+)(?:e[-+]?\d+)?$/i

/** A figure of the server, a number or its text ("1,250.75"); nothing where it has something else. */
export function readFigure(value: unknown): number | undefined {
  if (typeof value === 'number') return Number.isFinite(value) ? value : undefined
  const text = typeof value === 'string' ? value.trim() : ''
  return number.test(text) ? Number(text.replaceAll(',', '')) : undefined
}
