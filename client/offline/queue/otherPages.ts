/**
 * The pages of a device share the queue. Each tells the others when it has changed something, or has opened a transaction; all look
 * for themselves then.
 */
const channel = globalThis.BroadcastChannel && new BroadcastChannel('OfflineTransactions')

export const otherPages = {
  tell: (): void => channel?.postMessage('changed'),
  hear: (listener: () => void): void => channel?.addEventListener('message', listener),
}
