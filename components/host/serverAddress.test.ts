/*
 * Checks which address a component uses when page and storage disagree: whatever the page's
 * function answers wins, even an empty text, because `??` falls through on null or undefined
 * alone.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { getHostURL } from './serverAddress.ts'

afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

test.each([
  ['that its page knows', () => 'https://north.example', 'https://north.example'],
  ['none, where the page comes from it', () => '', ''],
  ['the stored one, on pages that know none', undefined, 'https://south.example'],
])('while another tab is signed in elsewhere, a component asks the server %s', (_, getQVHostURL, expected) => {
  localStorage.HOST_URL = 'https://south.example'
  vi.stubGlobal('getQVHostURL', getQVHostURL)
  expect(getHostURL()).toBe(expected)
})
