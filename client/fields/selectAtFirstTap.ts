/**
 * For the focus of an input. Whoever taps a number wants another one, and a "4" behind the old "35" would be an order for 354: so the
 * first key takes the place of the old number. A second tap sets the cursor.
 */
export function selectAtFirstTap({ currentTarget }: Event): void {
  const input = currentTarget as HTMLInputElement
  const come = new AbortController()
  const until = { signal: come.signal }
  const select = (): void => {
    come.abort()
    if (!input.readOnly) input.select()
  }
  input.addEventListener('click', select, until)
  input.addEventListener('input', () => come.abort(), until)
  input.addEventListener('blur', () => come.abort(), until)
}
