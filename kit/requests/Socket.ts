interface SocketEvents {
  /** Asked before every attempt. */
  address(): string
  opened(event: Event): void
  message(text: string): void
  failed(event: Event): void
  closed(event: Event): void
}

const longestPause = 60_000
/** One that closes sooner was let in and thrown out again: that counts as an attempt that failed. */
const shortestLife = 10_000

/** A socket that stays: when it closes it opens again, at once first, then after growing pauses, until its owner closes it. */
export class Socket {
  private socket?: WebSocket
  /** Lasts as long as the owner wants a socket. */
  private wanted?: AbortController
  private timer?: ReturnType<typeof setTimeout>
  private attempts = 0
  private openedAt = Number.POSITIVE_INFINITY

  constructor(private readonly events: SocketEvents) {}

  get isOpen(): boolean {
    return this.socket?.readyState === WebSocket.OPEN
  }

  /** Does nothing while one is open or connecting. */
  open(): void {
    if (!this.wanted) {
      this.wanted = new AbortController()
      const { signal } = this.wanted
      // A network that is gone takes the socket with it, and nobody says so.
      addEventListener('offline', () => this.drop(), { signal })
      addEventListener('online', () => this.connectNow(), { signal })
      document.addEventListener('visibilitychange', () => document.hidden || this.connectNow(), { signal })
    }
    this.connectNow()
  }

  send(data: string | Blob | BufferSource): void {
    this.socket?.send(data)
  }

  close(): void {
    this.wanted?.abort()
    this.wanted = undefined
    clearTimeout(this.timer)
    this.drop()
  }

  private connectNow(): void {
    this.attempts = 0
    this.connect()
  }

  private connect(): void {
    if (this.socket) return
    clearTimeout(this.timer)
    const socket = new WebSocket(this.events.address())
    this.socket = socket
    const ofThis =
      <Kind extends Event>(work: (event: Kind) => void) =>
      (event: Kind): void => {
        if (this.socket === socket) work(event)
      }
    socket.onopen = ofThis((event) => {
      this.openedAt = performance.now()
      this.events.opened(event)
    })
    socket.onmessage = ofThis(({ data }) => this.events.message(String(data)))
    socket.onerror = ofThis((event) => this.events.failed(event))
    socket.onclose = ofThis((event) => this.end(event))
  }

  /** Doesn't wait for the other side to agree. */
  private drop(): void {
    const { socket } = this
    if (!socket) return
    socket.close()
    this.end(new CloseEvent('close'))
  }

  private end(event: Event): void {
    if (performance.now() - this.openedAt > shortestLife) this.attempts = 0
    this.openedAt = Number.POSITIVE_INFINITY
    this.socket = undefined
    this.events.closed(event)
    if (!this.wanted || this.socket) return
    const pause = this.attempts ? Math.min(1000 * 2 ** (this.attempts - 1), longestPause) : 0
    this.attempts++
    this.timer = setTimeout(() => this.connect(), pause)
  }
}
