import { texts } from './language.ts'

/** What the frame of all screens says. */
export const text = texts({
  // Alerts, questions and waiting
  ok: ['OK', 'ОК'],

  // Requests, the network and the position
  poorNetwork: ['Poor Network', 'Плохая связь'],

  // The page frame
  back: ['Back', 'Назад'],
})
