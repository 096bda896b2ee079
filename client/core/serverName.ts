/** Which server it is, however its address is written; empty for the page's own. */
export const serverName = (address: string): string =>
  address
    .trim()
    .replace(/^https?:\/\//i, '')
    .replace(/\/+$/, '')
    .toLowerCase()
