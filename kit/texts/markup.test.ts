import { expect, test } from 'vitest'
import { offer } from '../window.ts'
import { cleanMarkup } from './markup.ts'

offer({ getRowWisePkValue: () => '' })
offer({ deleteAll: () => '' }, { scriptsOnly: true })

const clean = (markup: string): string => {
  const page = document.createElement('div')
  page.append(cleanMarkup(markup))
  return page.innerHTML
}

test.each([
  `<div id="Detail1.1.qty" class="row" domid="7" style="width: 10px">Café &amp; Co</div>`,
  `<a onclick="getRowWisePkValue('SO-1:', this, 2)">Open</a>`,
  `<a href="javascript:getRowWisePkValue('SO-1:')">Open</a>`,
  `<input id="a" onchange="getRowWisePkValue(this.value, this.id)">`,
  `<a href="javascript:getRowWisePkValue('SO-1:',%20'50% off caf%C3%A9')">Open</a>`,
  `<table><tbody><tr><td onclick="return getRowWisePkValue('it');">1</td></tr></tbody></table>`,
  `<a onclick="getRowWisePkValue(this); getRowWisePkValue('a;b');return false;">Open</a>`,
  `<a onclick="javascript:getRowWisePkValue(1)">Open</a>`,
])('stays as it is: %s', (markup) => {
  expect(clean(markup)).toBe(markup)
})

test('markup hides nothing of the page: names of the document go from pictures and forms, all others stay', () => {
  const page = document.createElement('div')
  const names = '<img name="querySelector"><img name="a" id="body"><form name="forms"></form>'
  page.append(cleanMarkup(`${names}<img name="logo" id="logo"><input name="title" id="title">`))
  document.body.append(page)
  expect([document.querySelector('#logo')?.getAttribute('name'), document.body.contains(page), document.forms.length]).toEqual([
    'logo',
    true,
    1,
  ])
  expect(document.querySelector('input')?.name).toBe('title')
  page.remove()
})

test.each([
  `<img src="x" onerror="alert(1)">`,
  `<a onclick="getRowWisePkValue('a');alert(1)">x</a>`,
  `<a onclick="getRowWisePkValue('a');return false;alert(1)">x</a>`,
  `<a onclick="getRowWisePkValue('a')||alert(1)">x</a>`,
  `<a onclick="alert(1);return getRowWisePkValue('a')">x</a>`,
  `<a onclick="getRowWisePkValue('a');return alert(1)">x</a>`,
  `<a onclick="return false
alert(1)">x</a>`,
  `<a onclick="getRowWisePkValue(alert(1))">x</a>`,
  `<a href="javascript:getRowWisePkValue('a%27);alert(1);getRowWisePkValue(%27')">x</a>`,
  `<a onclick="deleteAll()">x</a>`,
  `<a onclick="getRowWisePkValue(this.ownerDocument.alert)">x</a>`,
  `<a href=" java\nscript:alert(1)">x</a>`,
  `<a href="javascript:getRowWisePkValue('a%27,alert(1),%27')">x</a>`,
  `<a href="javascript:getRowWisePkValue('a%5C',',alert(1))//')">x</a>`,
  `<a href="javascript:alert(1)">x</a>`,
  `<form action="javascript:alert(1)"><button formaction="javascript:alert(1)">x</button></form>`,
  `<iframe srcdoc="<script>alert(1)</script>"></iframe>`,
  `<svg><animate attributeName="href" values="javascript:alert(1)"></animate><script>alert(1)</script></svg>`,
])('loses its script: %s', (markup) => {
  expect(clean(markup)).not.toMatch(/alert|deleteAll/)
})
