import { texts } from '../core/language.ts'

/** What is said of work without a network. */
export const text = texts({
  // The record that is being entered (answerStep, MZynOffline, writeOfflineDataToFile)
  notKept: [
    'There is no room on this phone: it is not saved yet. Delete something on the phone, and finish again.',
    'На телефоне нет места: запись ещё не сохранена. Освободите место и завершите ещё раз.',
  ],

  // Sending (ZynSync, settle)
  sending: ['Synchronising data', 'Синхронизация данных'],
  serverFailed: ['The server could not process it.', 'Сервер не смог это обработать.'],

  // The list
})
