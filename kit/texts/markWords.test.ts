import { expect, test } from 'vitest'
import { markWords } from './markWords.ts'
import { readWords } from './plainText.ts'

test.each([
  ['<b>Épicerie</b> Bélanger', 'bela EPI', '<b>[Épi]cerie</b> [Béla]nger'],
  ['Søren Łęcki, Đà Nẵng', 'soren lec da', '[Søren] [Łęc]ki, [Đà] Nẵng'],
  ['Coffee', 'offe coff', '[Coff][e]e'],
  ['O’Hara &lt;mark&gt;', 'mark', 'O’Hara &lt;[mark]&gt;'],
  ['Cafe\u0301 au lait', 'fé a', 'C[a][fé] au lait'],
  ['Lyon', ' ', 'Lyon'],
])('in %s the words "%s" are marked', (markup, typed, marked) => {
  const element = document.createElement('p')
  element.innerHTML = markup
  markWords(element, readWords(typed))
  expect(element.innerHTML.replaceAll('<mark>', '[').replaceAll('</mark>', ']')).toBe(marked)
})
