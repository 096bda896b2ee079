/** Without a network the server can't reckon, and the customer wants to know what he pays. */
globalThis.itemchangeData = (formNo, _event, _object, detailXml, field, domID) => {
  // Two changes are answered: item or quantity in a row of form 2, and the percentage in a tax
  // row, whose form is "-1".
  const isLine = formNo === '2' && ['item_code', 'quantity'].includes(field)
  if (!isLine && !(formNo === '-1' && field === 'tax_perc')) return ''
  const rows = new DOMParser().parseFromString(`<Root>${detailXml}</Root>`, 'text/xml')
  const row = rows.querySelector(`Detail${formNo}[domID="${domID}"]`)
  const read = (name, from = row) => from?.querySelector(name)?.textContent.trim() ?? ''
  // An empty text gives "" rather than "0.00", so what isn't known stays blank. With per = 100 the
  // second number is a percentage: 200 at 18 gives "36.00".
  const times = (one, other, per = 1) => (one && other ? ((Number(one) * Number(other)) / per).toFixed(2) : '')
  const answer = (values) => `<Root><Detail${formNo} domID="${domID}">${values}</Detail${formNo}></Root>`
  if (!isLine) return answer(`<tax_amt>${times(read('taxable_amt'), read('tax_perc'), 100)}</tax_amt>`)

  const amount = times(read('quantity'), read('price'))
  const taxes = row?.querySelector('Taxes')
  // Those that were entered stay as they are.
  for (const tax of read('recalculate') === 'true' ? taxes.querySelectorAll('Tax') : []) {
    tax.querySelector('taxable_amt').textContent = amount
    tax.querySelector('tax_amt').textContent = times(amount, read('tax_perc', tax), 100)
  }
  // The loop has changed the taxes inside the parsed copy, so they go back whole, next to the new
  // amount.
  return answer(`<amount>${amount}</amount>${taxes?.outerHTML ?? ''}`)
}
