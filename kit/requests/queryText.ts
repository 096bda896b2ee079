/** What has several values stands there once for each; what has none is left out. */
export type QueryValues = Record<string, string | readonly string[] | undefined>

/** name=value pairs joined by "&", values encoded. */
export const queryText = (values: QueryValues): string =>
  Object.entries(values)
    .flatMap(([name, value = []]) =>
      (typeof value === 'string' ? [value] : value).map((one) => [name, one].map(encodeURIComponent).join('=')),
    )
    .join('&')
