import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

/** SHA-256 as hexadecimal text, at once; the browser's own needs a secure page and answers later. */
export const sha256Digest = (text: string): string => bytesToHex(sha256(utf8ToBytes(text)))
