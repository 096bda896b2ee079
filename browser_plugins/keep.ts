/*
 * Keeps texts, pictures and file copies for the edition, and asks at each call whether a user is
 * noted. With one, texts and pictures go to the client's lasting stores; without, they go into
 * maps that end with the page. Copies go into a folder named after the owner.
 */
import { lastingFolder } from '../bridges/phone/fileSystem.ts'
import type { Edition } from '../client/collab/documents/Edition.ts'
import { keptPictures } from '../client/collab/documents/keptPictures.ts'
import { keptForUser } from '../client/core/storage/keptForUser.ts'
import { copiesIn, folderOf } from '../client/device/files/copiesIn.ts'
import { download } from '../client/device/files/download.ts'
import { SignedOut } from '../kit/requests/fetchFile.ts'
import { notedOwner } from '../kit/stores/noted.ts'
import { tellSessionLost } from './askServer.ts'

const isUserKnown = (): boolean => notedOwner() !== ''

const texts = new Map<string, string>()
export const store: Edition['store'] = {
  get: (key) => (isUserKnown() ? keptForUser.get(key) : (texts.get(key) ?? null)),
  set: (key, value) => void (isUserKnown() ? keptForUser.set(key, value) : texts.set(key, value)),
  remove: (key) => void (isUserKnown() ? keptForUser.remove(key) : texts.delete(key)),
}

const shown = new Map<string, Blob>()
export const pictures: Edition['pictures'] = {
  find: async (id) => (isUserKnown() ? keptPictures.find(id) : shown.get(id)),
  keep: async (id, picture, kind) => void (isUserKnown() ? await keptPictures.keep(id, picture, kind) : shown.set(id, picture)),
}

const own = copiesIn({ folder: () => folderOf(notedOwner() || 'nobody'), fetch: download, root: lastingFolder })
const fetched = new Set<string>()
export const copies: Edition['copies'] = {
  ...own,
  // Without a noted user the folder is "nobody" for everyone, so only documents that this page has
  // fetched itself are found there.
  find: async (document) => (isUserKnown() || fetched.has(document.id) ? own.find(document) : undefined),
  async fetch(address, document, manner) {
    // Taken before the request, so that `tellSessionLost` learns when this one was asked, not when
    // it failed.
    const askedAt = performance.now()
    const copy = await own.fetch(address, document, manner).catch(async (error) => {
      if (error instanceof SignedOut) await tellSessionLost(askedAt)
      throw error
    })
    fetched.add(document.id)
    return copy
  },
}
