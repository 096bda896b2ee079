/** What a downloaded document is opened as, and the extensions that go with it. All photographs go to one viewer, which tells them apart. */
const types = [
  ['application/pdf', 'pdf'],
  ['application/vnd.ms-excel', 'xls'],
  ['application/msword', 'doc', 'odt'],
  ['application/powerpoint', 'ppt'],
  ['application/oda', 'oda'],
  ['application/zip', 'zip'],
  ['application/x-shockwave-flash', 'orel'],
  ['text/html', 'html', 'htm', 'jsp'],
  ['text/plain', 'txt', 'dtd'],
  ['image/jpeg', 'jpe', 'jpg', 'jpeg', 'png'],
  ['image/gif', 'gif'],
  ['image/bmp', 'bmp'],
  ['image/x-pict', 'pic', 'pict'],
  ['video/mpeg', 'mpg', 'mpeg'],
  ['video/avi', 'avi'],
] as const

/** What follows the last point of a file's name, as it is written there; empty without a point. */
export const getFileExtension = (name: string): string => /\.([^.]*)$/s.exec(name)?.[1] ?? ''

/** Nothing for an extension that we don't know. */
export const getMediaType = (extension: string): string | undefined =>
  types.find(([, ...extensions]) => (extensions as string[]).includes(extension.toLowerCase()))?.[0]
