import { expect, test } from 'vitest'
import '../../standin/phone/phone.ts'
import { download, getFileEntry } from './files.ts'

/**
 * A blob address carries its own content type, so a case can pose as a PDF or as a page without a
 * server.
 */
const address = (content: string, type = 'application/pdf'): string => URL.createObjectURL(new Blob([content], { type }))
const read = async (path: string, name: string): Promise<string> => {
  const entry = await getFileEntry(path, name)
  return new Promise<File>((done, failed) => entry.file(done, failed)).then((file) => file.text())
}

test('a file that comes again in a shorter form keeps nothing of the old one', async () => {
  // The first content is the longer one: if it were only written over, its tail would stand behind
  // "second".
  await download(address('the long first form'), 'orel/downloads', 'price list.pdf')
  await download(address('second'), 'orel/downloads', 'price list.pdf')
  expect(await read('orel/downloads', 'price list.pdf')).toBe('second')
})

test.each([
  { what: 'a path out of the app', path: 'orel/../../other', name: 'a.pdf', content: address('x') },
  { what: 'a name with a path in it', path: 'orel', name: '../a.pdf', content: address('x') },
  { what: 'a page in place of a file', path: 'orel/pages', name: 'a.pdf', content: address('<html>Login</html>', 'text/html') },
  { what: 'a file that the server does not have', path: 'orel/pages', name: 'a.pdf', content: '/vetra/images/none.png' },
])('nothing is saved for $what', async ({ path, name, content }) => {
  await expect(download(content, path, name)).rejects.toThrow()
  // Looks where the last two cases would have saved their file.
  await expect(getFileEntry('orel/pages', 'a.pdf')).rejects.toBeDefined()
})
