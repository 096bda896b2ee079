/** What a user asks of an editor beside changing values. `open` leads to another row or form of the record. */
export interface Press {
  event: 'next' | 'previous' | 'finish' | 'add' | 'save' | 'done' | 'cancel' | 'deselect' | 'delete' | 'open'
  form?: number
  row?: string
}

/** What an editor is doing: the changes of its fields one after another, and the one press that waits for them. */
export interface Order {
  readonly running?: { change: string } | { press: Press }
  /** The keys of fields whose change is still to be sent. */
  readonly changes: readonly string[]
  readonly press?: Press
}

export const idle: Order = { changes: [] }

export const change = (order: Order, field: string): Order =>
  begin({ ...order, changes: [...order.changes.filter((one) => one !== field), field] })

/** The press that a further one would have to wait for. */
export const pendingPress = ({ running, press }: Order): Press | undefined =>
  press ?? (running && 'press' in running ? running.press : undefined)

/** The order stays the same object when the press isn't taken: show the wait then. */
export const press = (order: Order, what: Press): Order => (pendingPress(order) ? order : begin({ ...order, press: what }))

/** The one end of everything that runs. A press runs only on values that were applied; any other end drops it. */
export const end = (order: Order, applied: boolean): Order =>
  begin({ changes: order.changes, ...(applied && order.press ? { press: order.press } : {}) })

function begin(order: Order): Order {
  if (order.running) return order
  const [field, ...changes] = order.changes
  if (field !== undefined) return { ...order, running: { change: field }, changes }
  return order.press ? { running: { press: order.press }, changes: [] } : order
}
