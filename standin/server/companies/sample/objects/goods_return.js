/** New goods for those that come back go out with the lorry of the day after tomorrow. */
globalThis.postItemchangeData = (formNo, _event, _object, detailXml, field) => {
  const isOpen = /<delivered_on\b[^>]*>(<!\[CDATA\[\s*\]\]>|\s*)<\/delivered_on>/.test(detailXml)
  if (formNo !== '3' || field !== 'default_data_edit' || !isOpen) return ''
  const day = new Date(Date.now() + 2 * 24 * 60 * 60 * 1000)
  const month = day.toLocaleDateString('en-GB', { month: 'short' }).slice(0, 3)
  const written = `${String(day.getDate()).padStart(2, '0')}-${month}-${day.getFullYear()}`
  return `<Root><Detail3><delivered_on>${written}</delivered_on></Detail3></Root>`
}
