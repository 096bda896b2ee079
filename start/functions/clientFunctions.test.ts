import { expect, test } from 'vitest'
import { onPage } from '../../kit/window.ts'
import { offerClientFunctions } from './clientFunctions.ts'

test('a new picture takes the place of that user only', () => {
  offerClientFunctions()
  const sources = ['users/DEMO.png', 'users/DEMO.png?v=2', 'users/DEMO2.png', 'users/MYDEMO.png', 'DEMO/logo.png']
  document.body.replaceChildren(...sources.map((src) => Object.assign(new Image(), { src })))
  onPage<(path: string, userId: string) => string>('changeProfilePicOfPosts')?.('new.png', 'DEMO')
  expect([...document.images].map((image) => image.getAttribute('src'))).toEqual(['new.png', 'new.png', ...sources.slice(2)])
})
