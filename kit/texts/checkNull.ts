/** Servers and old stores write "null" and "undefined" where they mean nothing. */
export const checkNull = (text: string | null | undefined): string =>
  text == null || text === 'undefined' || text.toLowerCase() === 'null' ? '' : text
