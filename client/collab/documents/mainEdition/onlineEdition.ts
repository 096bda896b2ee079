import type { Edition } from '../Edition.ts'
import { mainEdition } from './mainEdition.ts'

/** For what colleagues tell each other: that needs the network, so its documents don't wait on the phone. They stay chosen. */
export const onlineEdition: Edition = { ...mainEdition, waiting: undefined }
