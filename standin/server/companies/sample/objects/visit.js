/** A complaint begins with what the warehouse has to know. */
globalThis.itemchangeData = (_formNo, _event, _object, detailXml, field, domID, _formName, value) => {
  const isEmpty = /<result\b[^>]*>(<!\[CDATA\[\s*\]\]>|\s*)<\/result>/.test(detailXml)
  if (field !== 'purpose' || value !== 'C' || !isEmpty) return ''
  return `<Root><Detail1 domID="${domID}"><result>Item, lot and what is wrong with it: </result></Detail1></Root>`
}
