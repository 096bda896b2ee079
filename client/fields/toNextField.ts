/** The key that ends an entry leads to the next one, as people expect who fill in a form without looking at the keyboard. */
export function toNextField(event: KeyboardEvent): void {
  const box = event.target as HTMLElement
  if (
    event.key !== 'Enter' ||
    event.defaultPrevented ||
    event.isComposing ||
    !box.matches('input[id]:not([type="checkbox"], [type="radio"])')
  )
    return
  event.preventDefault()
  const inputs =
    box.closest('.contents, .sheet')?.querySelectorAll<HTMLElement>('.field :is(input[id], select, textarea):not([readonly], :disabled)') ??
    []
  const next = [...inputs].find(
    (one) => box.compareDocumentPosition(one) & Node.DOCUMENT_POSITION_FOLLOWING && one.getClientRects().length > 0,
  )
  if (next) next.focus()
  else box.blur()
  // The Tab key selects the text, too.
  if (next instanceof HTMLInputElement) next.select()
}
