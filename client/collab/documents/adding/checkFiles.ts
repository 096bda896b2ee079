/*
 * Parts files into those that can be added and those that can't, with one message for all
 * refusals. Each rule is a heading with a test, and the same list serves both the message and the
 * filter, so a file is taken exactly when no rule names it. A file that breaks two rules is listed
 * under both headings.
 */
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import type { FileLimits } from '../../../../wire/documents/documentTypes.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { text } from '../../texts.ts'
import { type ContentType, filesOf, type KnownTypes } from '../contentTypes.ts'
import type { Found } from './ChosenFile.ts'

const megabyte = 1024 * 1024
/** Cut, not rounded: a file that is a little too large would seem to fit. */
const megabytes = (bytes: number): number => Math.floor((bytes / megabyte) * 100) / 100

/**
 * The name's ending is compared in capitals, so the known endings have to be in capitals, too.
 */
export const takes = (known: KnownTypes, types: readonly ContentType[], name: string): boolean =>
  types.includes('ANY_TYPE') || filesOf(known, types).some((ending) => ending === getFileExtension(name).toUpperCase())

/** Which of the files can be added, and in words why the others can't: empty when all can. */
export function checkFiles<File extends Found>(
  files: readonly File[],
  known: KnownTypes,
  types: readonly ContentType[],
  { largest, longestName, forbidden }: FileLimits,
): { taken: File[]; message: string } {
  // Files with a `libraryId` are held to the first rule only, that of their type.
  const isLocal = ({ libraryId }: Found): boolean => libraryId === undefined
  // For size and length of name, a limit of 0 means that there is none.
  const checks: [heading: string, isWrong: (file: Found) => boolean, line?: (file: Found) => string][] = [
    [text.wrongFiles, ({ name }) => !takes(known, types, name)],
    [text.emptyFiles, (file) => isLocal(file) && !file.size],
    [
      fillIn(text.largeFiles, megabytes(largest)),
      (file) => isLocal(file) && largest > 0 && file.size > largest,
      ({ name, size }) => `${name}(${megabytes(size)})mb`,
    ],
    [fillIn(text.longNames, longestName), (file) => isLocal(file) && longestName > 0 && file.name.length > longestName],
    [fillIn(text.forbiddenSigns, forbidden), (file) => isLocal(file) && [...forbidden].some((sign) => file.name.includes(sign))],
  ]
  // Two empty files make one block of three lines: the heading, then each name.
  const complaints = checks.flatMap(([heading, isWrong, line = ({ name }) => name]) => {
    const wrong = files.filter(isWrong)
    return wrong.length ? [[heading, ...wrong.map(line)].join('\n')] : []
  })
  return { taken: files.filter((file) => !checks.some(([, isWrong]) => isWrong(file))), message: complaints.join('\n\n') }
}
