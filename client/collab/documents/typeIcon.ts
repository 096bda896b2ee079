/*
 * Picks the drawing that stands for a document's content type, with a sheet of paper for a type
 * that is unknown or has no drawing of its own.
 */
import box from 'lucide-static/icons/box.svg?raw'
import film from 'lucide-static/icons/circle-play.svg?raw'
import archive from 'lucide-static/icons/file-archive.svg?raw'
import picture from 'lucide-static/icons/file-image.svg?raw'
import sound from 'lucide-static/icons/file-music.svg?raw'
import slides from 'lucide-static/icons/file-sliders.svg?raw'
import sheet from 'lucide-static/icons/file-spreadsheet.svg?raw'
import paper from 'lucide-static/icons/file-text.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ContentType } from './contentTypes.ts'

/**
 * Partial on purpose of its type: a content type without an entry compiles, and gets the paper in
 * typeIcon.
 */
const drawings: { [Type in ContentType]?: string } = {
  IMAGE: picture,
  AUDIO: sound,
  VIDEO: film,
  MS_EXCEL: sheet,
  OO_SPREADSHEET: sheet,
  MS_PRESENTATION: slides,
  OO_PRESENTATTION: slides,
  ZIP: archive,
  AR_OBJECT: box,
}

/** For a document that shows no picture of itself. */
export const typeIcon = (type: ContentType | undefined): Node => icon((type && drawings[type]) ?? paper)
