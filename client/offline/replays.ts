import { type FinishReply, finishTransaction } from '../../wire/finishTransaction.ts'
import { type Answer, ask } from '../core/ask.ts'
import type { StoredTransaction } from './StoredTransaction.ts'
import { text } from './texts.ts'

/** Sends a stored transaction, as it stands. */
export type Replay = (entry: StoredTransaction) => Promise<Answer<FinishReply>>

const sendFinish: Replay = ({ finish }) => ask(finishTransaction, finish, { online: true, busy: text.sending })

/** By the type of the object. Wizards and surveys bring their own. */
const replays = new Map<string, Replay>([['T', sendFinish]])

export const addReplay = (objectType: string, replay: Replay): void => void replays.set(objectType.toUpperCase(), replay)
export const replayOf = (objectType: string): Replay | undefined => replays.get(objectType.toUpperCase())
