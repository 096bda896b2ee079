import { texts } from '../client/core/language.ts'

export const text = texts({
  on: ['On', 'Вкл.'],
  off: ['Off', 'Выкл.'],
})
