/** Without a network the server can't reckon, and the customer wants to know what he pays. */
globalThis.itemchangeData = (formNo, _event, _object, detailXml, field, domID) => {
  if (formNo !== '2' || !['item_code', 'quantity'].includes(field)) return ''
  const row = new DOMParser().parseFromString(`<Root>${detailXml}</Root>`, 'text/xml').querySelector(`Detail2[domID="${domID}"]`)
  const read = (name) => row?.querySelector(name)?.textContent.trim() ?? ''
  const isKnown = read('quantity') && read('price')
  const amount = isKnown ? (Number(read('quantity')) * Number(read('price'))).toFixed(2) : ''
  return `<Root><Detail2 domID="${domID}"><amount>${amount}</amount></Detail2></Root>`
}
