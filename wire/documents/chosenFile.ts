import type { Exchange } from '../exchange.ts'

/** The name without its ending, and the ending; a name without a point is both. */
function nameParts(name: string): [stem: string, type: string] {
  const point = name.lastIndexOf('.')
  return point < 0 ? [name, name] : [name.slice(0, point), name.slice(point + 1)]
}

interface ChosenFile {
  file: File
  /** Most say with a second request only what becomes of it. */
  parameters?: Record<string, string>
}

/** A file that the user has chosen, as a part of a form. The server keeps it for the session, until another request says what it is. */
export const sendChosenFile: Exchange<ChosenFile, string> = {
  needs: 'answer',
  method: 'POST',
  path: '/vetra/WebWXPDocumentHandlerServlet',
  content: ({ file }) => {
    const [stem, type] = nameParts(file.name)
    const form = new FormData()
    form.set('userFileName', stem)
    form.set('userFileType', type)
    form.set('file', file)
    return form
  },
  parameters: ({ parameters = {} }) => parameters,
  // Whatever stands there: what has become of the file is told by the request that follows.
  isReply: () => true,
  read: (text) => text,
}
