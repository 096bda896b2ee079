import { attachmentsField } from '../client/collab/documents/mainEdition/attachmentsField.ts'
import { photoCell } from '../client/collab/documents/mainEdition/photoCell.ts'
import { addKinds } from '../client/fields/kinds.ts'
import { formatKinds } from '../formats/kinds.ts'
import '../formats/window.ts'

/** Fields with a format of their own, and the functions by which scripts of the page draw them. They come after the sign-in. */
addKinds([...formatKinds, photoCell, attachmentsField])
