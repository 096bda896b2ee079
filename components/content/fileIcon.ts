/*
 * Picks the drawing for a document by matching its file ending against a table of patterns,
 * whatever the case; an ending that no row covers gets the sheet of paper.
 */
import film from 'lucide-static/icons/circle-play.svg?raw'
import archive from 'lucide-static/icons/file-archive.svg?raw'
import picture from 'lucide-static/icons/file-image.svg?raw'
import sound from 'lucide-static/icons/file-music.svg?raw'
import paper from 'lucide-static/icons/file-text.svg?raw'

const kinds: readonly (readonly [endings: RegExp, drawing: string])[] = [
  [/^(?:png|jpe?g|gif|bmp|webp|svg)$/i, picture],
  [/^(?:mp4|avi|flv|mpe?g|mkv|webm|mov|m4v)$/i, film],
  [/^(?:mp3|aac|aiff|wav|m4a|ogg)$/i, sound],
  [/^zip$/i, archive],
]

/**
 * Takes the first row of `kinds`, so the row of pictures has to stay first.
 */
export const isPicture = (ending: string): boolean => kinds[0]![0].test(ending)

/** The drawing for a document, by the ending of its file. */
export const fileDrawing = (ending: string): string => kinds.find(([endings]) => endings.test(ending))?.[1] ?? paper
