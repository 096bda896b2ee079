/*
 * Gathers in one object what sets this edition apart: its keys and kinds, the settings it fixes,
 * what it can do, and its ways to the server, the storage, the viewer and the messages. Shared
 * code such as `ContentPlugin` is handed this object and asks it, so a difference between editions
 * belongs here.
 */
import { allFileTypes, filesOf } from '../client/collab/documents/contentTypes.ts'
import type { Edition } from '../client/collab/documents/Edition.ts'
import { ZynAlert } from '../client/core/frame/popups/ZynAlert.ts'
import { profileFileParameters } from '../wire/documents/profileImage.ts'
import { askServer, changeAtServer } from './askServer.ts'
import { drawPerson } from './drawPerson.ts'
import { copies, pictures, store } from './keep.ts'
import { contentTypes, keys } from './known.ts'
import { openFile } from './openFile.ts'
import { hostUrl } from './window.ts'

/** The plugins for pages that aren't the client's. There is no session, and nothing waits on the phone. */
export const secondEdition: Edition = {
  name: 'zynpluginext',
  keys,
  contentTypes,
  fileTypes: filesOf({ contentTypes, fileTypes: allFileTypes }, contentTypes),
  viewOnlyBy: 'value',
  fixed: { PLUGIN_MODE: 'AUTO', SWIPE_NAVIGATION: true },
  usual: { LAYOUT: 'THUMBNAIL' },
  can: {
    write: false,
    chooseFromLibrary: false,
    setExpiryDate: false,
    allowDownload: false,
    requireDescriptions: false,
    limitFiles: false,
    tellActivities: false,
    crop: true,
    turnToFiles: false,
    openAlone: false,
  },
  tiles: ['PDF', 'ZIP', 'OO_WORD', 'OO_SPREADSHEET', 'VIDEO'],
  phoneKinds: ['VIDEO', 'PDF', 'ZIP', 'OO_WORD', 'OO_SPREADSHEET', 'OO_PRESENTATTION'],
  longestPhotoName: 60,
  fileParameters: profileFileParameters,
  openFile,
  // The kind of the record and its name are all that is used; the name serves as the description.
  describeSeen: ({ type, name }) => ({ type, description: name }),
  ask: askServer,
  change: changeAtServer,
  hostUrl,
  store,
  pictures,
  copies,
  drawPerson,
  comments: { hasBox: false, longest: 1000 },
  say: ZynAlert.showAlert,
  // Both functions get the same three arguments. They are called without `ZynAlert` as their
  // `this`, as `say` is, so they mustn't rely on it.
  confirm: (question, yes, no, isLoss) => (isLoss ? ZynAlert.confirmLoss : ZynAlert.confirm)(question, yes, no),
}
