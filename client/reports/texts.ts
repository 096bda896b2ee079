/*
 * Gives the messages for a map in English, then in Russian.
 */
import { texts } from '../core/language.ts'

export const text = texts({
  noMap: ['The map could not be loaded.', 'Карта не загружена.'],
  nothingOnMap: ['There is nothing to show for this.', 'Для этого показать нечего.'],
})
