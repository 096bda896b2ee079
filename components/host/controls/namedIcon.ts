import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import printer from 'lucide-static/icons/printer.svg?raw'
import send from 'lucide-static/icons/send.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'

const drawings: Record<string, string> = { add: plus, arrow_back: arrowLeft, clear: x, close: x, print: printer, send }

/** The drawing that the caption of an icon button names; the name itself where there is none. */
export const namedIcon = (name: string): Node | string => (Object.hasOwn(drawings, name) ? icon(drawings[name]!) : name)
