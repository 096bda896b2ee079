import { expect, test } from 'vitest'
import { sha256Digest } from './digest.ts'

test.each(['abc', 'Пароль №1 €', ''])('the digest of "%s" is the one that every server computes', async (text) => {
  const bytes = new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text)))
  expect(sha256Digest(text)).toBe([...bytes].map((byte) => byte.toString(16).padStart(2, '0')).join(''))
})
