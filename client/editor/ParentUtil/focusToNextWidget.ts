/** The first field of a form that can be filled in gets the focus. */
export const focusToNextWidget: (form: HTMLElement) => void = () => {
  throw new Error('focusToNextWidget is not there yet')
}
