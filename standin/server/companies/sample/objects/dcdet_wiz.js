/** A talk notes how long each brand was shown: the viewer tells an event and its time under each number. */
globalThis.itemchangeData = (_formNo, event, _object, _detailXml, _field, domID, _formName, value) => {
  if (event !== 'usagedata') return ''
  const times = Object.values(JSON.parse(value)).flatMap((one) => Object.values(one))
  const seconds = Math.round((Math.max(...times) - Math.min(...times)) / 1000)
  return `<Root><Detail5 domID="${domID}"><shown_for>${seconds}</shown_for></Detail5></Root>`
}
