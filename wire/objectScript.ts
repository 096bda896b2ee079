/** Where the server keeps the rules that an object has in the client: a page script. Most objects have none. */
export const objectScript = (object: string): string => `/vetra/webwxp/js/${encodeURIComponent(object)}.js`
