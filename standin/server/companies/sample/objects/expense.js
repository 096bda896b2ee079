/** A claim can be finished once its receipts come to its amount. */
globalThis.itemchangeData = (_formNo, _event, _object, detailXml, field, domID) => {
  if (!['amount', 'receipts', 'cost'].includes(field)) return ''
  // The row comes as XML without a root of its own; a claim without an amount counts as "".
  const claimed = new DOMParser().parseFromString(`<Root>${detailXml}</Root>`, 'text/xml').querySelector('amount')?.textContent ?? ''
  // The four named entries are set aside so that only receipts are left; the cost is what follows
  // the last "|".
  const { name, disp_name, type, protect, ...rows } = JSON.parse(getValueById(`Detail1.${domID}.receipts`))
  const sum = Object.values(rows).reduce((all, row) => all + Number(row.split('|').at(-1)), 0)
  // Both are compared as text with two decimals: 0.1 + 0.2 comes to "0.30", like 0.3.
  const isRight = sum.toFixed(2) === Number(claimed).toFixed(2)
  document.getElementById('finish_expense_1').hidden = !isRight
  const amount = document.getElementById(`Detail1.${domID}.amount`).closest('.field')
  amount.querySelector('[id^="tooltipFieldMessage_"]').textContent = isRight ? '' : `Your receipts come to ${sum.toFixed(2)}`
  return ''
}
