/**
 * For the focus of an input. Whoever taps a value that is there wants another one, and "4" behind an old "35" would be an order for 354:
 * his first key takes its place. A second tap sets the cursor.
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
