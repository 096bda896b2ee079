/** The report behind a point of a chart, and the values that narrow it. */
interface ChartLink {
  metadataName: string
  values: Record<string, string>
}

/**
 * Reads where a point leads: an address with "metadataname", or the call of a page function that has one. Some charts write "$" for "="
 * in it. Only the report and its values are taken; no script of it runs, and no other address is opened.
 */
export function readChartLink(link: string): ChartLink | undefined {
  const call = /linkFunction\(\s*(.*)\)/.exec(link)?.[1]
  if (call !== undefined) {
    const [metadataName = '', cell = '', properties = '', , parameters = ''] = [...call.matchAll(/(['"])(.*?)\1/g)].map(
      ([, , text]) => text!,
    )
    return metadataName ? { metadataName, values: { ...readValues(`${properties}&${parameters}`), CELL_VAL: cell.trim() } } : undefined
  }
  const { metadataname: metadataName, ...values } = readValues(link.slice(link.search(/metadataname[=$]/i)))
  return metadataName ? { metadataName, values } : undefined
}

const readValues = (query: string): Record<string, string> =>
  Object.fromEntries([...new URLSearchParams(query.replace(/(^|&)([^&=$]+)\$/g, '$1$2='))].filter(([name]) => name))
