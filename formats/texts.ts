import { texts } from '../client/core/language.ts'

export const text = texts({
  on: ['On', 'Вкл.'],
  off: ['Off', 'Выкл.'],

  // Medication schedule
  forNext: ['For Next (In Days):', 'На срок (дней):'],
  Morning: ['Morning', 'Утро'],
  Noon: ['Noon', 'День'],
  Evening: ['Evening', 'Вечер'],
  afterMeal: ['After Meal', 'После еды'],
  beforeMeal: ['Before Meal', 'До еды'],
  notes: ['Notes:', 'Примечания:'],
})
