type Input = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement

const isTick = (input: Input): input is HTMLInputElement => /^(checkbox|radio)$/.test(input.type)

function isChanged(input: Input): boolean {
  if (input instanceof HTMLSelectElement) {
    // A copy is as the page has come: where the server has marked no choice, the browser shows one all the same.
    const { options } = input.cloneNode(true) as HTMLSelectElement
    return [...input.options].some(({ selected }, index) => selected !== options[index]!.selected)
  }
  return isTick(input) ? input.checked !== input.defaultChecked : input.value !== input.defaultValue
}

/** Of the inputs that the server has drawn, the named ones that the user has changed: name -> value. */
export function changedInputs(inside: Element): Record<string, string> {
  const changed = [...inside.querySelectorAll<Input>(':is(input, textarea, select)[name]')].filter(isChanged)
  const isOff = (input: Input): boolean => isTick(input) && !input.checked
  // Radio buttons share a name: the one that is chosen has the last word.
  const inOrder = [...changed.filter(isOff), ...changed.filter((input) => !isOff(input))]
  return Object.fromEntries(inOrder.map((input) => [input.name, isOff(input) ? '' : input.value]))
}
