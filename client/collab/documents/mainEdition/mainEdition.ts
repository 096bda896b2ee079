/*
 * Binds the plugins to the client: their requests, storage, messages, user and waiting documents
 * all come through this one object. readMetadata takes its keys, types and rights from here, and
 * others spread it to replace single members, as onlineEdition does with `waiting`.
 */
import { onPage } from '../../../../kit/window.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../../core/requests/ask.ts'
import { change } from '../../../core/requests/change.ts'
import { session } from '../../../core/session.ts'
import { keptForUser } from '../../../core/storage/keptForUser.ts'
import { documentCopies } from '../../../device/files/documentCopies.ts'
import { openFileByType } from '../../../device/files/openFileByType.ts'
import { userImage } from '../../../device/files/userImage.ts'
import { allContentTypes, allFileTypes } from '../contentTypes.ts'
import type { Edition } from '../Edition.ts'
import { keptPictures } from '../keptPictures.ts'
import { metadataKeys } from '../metadataKeys.ts'
import { waitingDocuments } from './waitingDocuments.ts'

/** The plugins as the client itself uses them, with all that they can do. */
export const mainEdition: Edition = {
  name: 'zynplugin',
  keys: metadataKeys,
  contentTypes: allContentTypes,
  fileTypes: allFileTypes,
  viewOnlyBy: 'presence',
  fixed: {},
  usual: {},
  can: {
    write: true,
    chooseFromLibrary: true,
    setExpiryDate: true,
    allowDownload: true,
    requireDescriptions: true,
    limitFiles: true,
    tellActivities: true,
    crop: false,
    turnToFiles: true,
    openAlone: true,
  },
  tiles: allContentTypes.filter((type) => !['IMAGE', 'ANY_TYPE'].includes(type)),
  phoneKinds: ['VIDEO', 'PDF', 'ZIP', 'OO_WORD', 'OO_SPREADSHEET', 'OO_PRESENTATTION', 'MS_EXCEL', 'AR_OBJECT'],
  fileParameters: {},
  openFile: openFileByType,
  // An empty description gives way to the name, so a document "a.pdf" without one is described as
  // "a.pdf".
  describeSeen: ({ name, documentType, description }) => ({ type: documentType, description: description || name }),
  ask,
  change,
  // Asked at each call; a page without this function gives an empty text.
  hostUrl: () => onPage<() => string>('_getHostURL')?.() ?? '',
  store: keptForUser,
  waiting: waitingDocuments,
  pictures: keptPictures,
  comments: { hasBox: true, longest: 999 },
  // A function, because the session's user may change after this module has loaded.
  author: () => ({ owner: session.user.empCode, ownerName: session.user.userName }),
  drawPerson: (userID, userName) => userImage({ userID, userName, empName: userName }),
  copies: documentCopies,
  say: ZynAlert.showAlert,
  // The chosen function is called without ZynAlert as its `this`, so neither of the two may rely
  // on that.
  confirm: (question, yes, no, isLoss) => (isLoss ? ZynAlert.confirmLoss : ZynAlert.confirm)(question, yes, no),
}
