import { attachmentsOption } from '../client/collab/attachmentsOption.ts'
import { brandsOption } from '../client/collab/detailing/brandsOption.ts'
import { commentsOption } from '../client/collab/getcomments.ts'
import { linkedOption } from '../client/feeds/flow/linkedOption.ts'
import { addRecordOptions } from '../client/objects/actions/recordOptions.ts'

/** What can be done with a record beside the actions and links of its object, in this order. */
addRecordOptions({ attachments: attachmentsOption, comments: commentsOption, linked: linkedOption, brands: brandsOption })
