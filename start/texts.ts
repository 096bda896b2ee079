import { texts } from '../kit/texts/language.ts'

/** What pages around the client are told of when they open one thing of it. */
export const text = texts({
  userRefused: ['The server does not accept this user.', 'Сервер не принимает этого пользователя.'],
  noGroups: ["This app can't open this group yet.", 'Это приложение пока не открывает такие группы.'],
  notYet: ['This app can\'t open "{}" yet.', 'Это приложение пока не открывает «{}».'],
})
