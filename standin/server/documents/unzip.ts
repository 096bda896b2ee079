/*
 * Reads a ZIP archive held in memory, going from its end record to the directory and from there to
 * each file.
 */
import { inflateRawSync } from 'node:zlib'

const endMark = 0x06054b50
const stored = 0

/** The files of a ZIP archive by their paths, as its directory at the end lists them. */
export function unzip(archive: Uint8Array): Map<string, Uint8Array<ArrayBuffer>> {
  const bytes = Buffer.from(archive)
  const files = new Map<string, Uint8Array<ArrayBuffer>>()
  let end = bytes.length - 22
  // Searched backwards, since a comment of any length may follow the 22 fixed bytes of the end
  // record.
  while (end >= 0 && bytes.readUInt32LE(end) !== endMark) end--
  if (end < 0) return files
  let entry = bytes.readUInt32LE(end + 16)
  for (let left = bytes.readUInt16LE(end + 10); left; left--) {
    const [nameLength, extraLength, noteLength] = [28, 30, 32].map((place) => bytes.readUInt16LE(entry + place)) as [number, number, number]
    const name = bytes.toString('utf8', entry + 46, entry + 46 + nameLength)
    const header = bytes.readUInt32LE(entry + 42)
    // The lengths are read again from the file's own header, as its extra field may differ in
    // length from the directory's.
    const start = header + 30 + bytes.readUInt16LE(header + 26) + bytes.readUInt16LE(header + 28)
    const content = bytes.subarray(start, start + bytes.readUInt32LE(entry + 20))
    files.set(name, new Uint8Array(bytes.readUInt16LE(entry + 10) === stored ? content : inflateRawSync(content)))
    entry += 46 + nameLength + extraLength + noteLength
  }
  return files
}
