/*
 * Runs one style sheet through the browser's XSLTProcessor and through libxslt-wasm, and holds
 * both results against one pattern.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { readSheet } from './xslt.ts'

const sheet = `<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform"><xsl:output method="html"/>
  <xsl:template match="/"><xsl:for-each select="Root/order"><a id="{id}:" onclick="open('{id}:')"><xsl:value-of select="name"/><br/></a></xsl:for-each></xsl:template>
</xsl:stylesheet>`
const orders = '<Root><order><id>1</id><name>Smørrebrød &amp; &lt;b&gt;</name></order><order><id>2</id><name/></order></Root>'
/**
 * White space after a link may differ between the engines.
 */
const markup = /^<a id="1:" onclick="open\('1:'\)">Smørrebrød &amp; &lt;b&gt;<br><\/a>\s*<a id="2:" onclick="open\('2:'\)"><br><\/a>\s*$/

afterEach(() => vi.unstubAllGlobals())

test.each(['with', 'without'])('a style sheet makes the same markup %s the browser’s own engine', async (own) => {
  // readSheet picks its engine when it is called, so this has to come before it.
  if (own === 'without') Reflect.deleteProperty(globalThis, 'XSLTProcessor')
  const transform = await readSheet(sheet)
  expect(await transform(orders)).toMatch(markup)
  // A transform can be used again: the library's frees its source and result each time, but keeps
  // the style sheet.
  expect(await transform(orders)).toMatch(markup)
  await expect(readSheet('<nonsense/')).rejects.toThrow()
})
