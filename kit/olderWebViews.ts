/**
 * The library for PDF files takes these for granted, also in its edition for older web views. Those before Chrome 119 and Safari 17.4
 * lack them, and the client is built for them, too.
 */
function lend(to: object, name: string, value: unknown): void {
  if (!(name in to)) Object.defineProperty(to, name, { value, configurable: true, writable: true })
}

lend(Promise, 'withResolvers', () => {
  const parts: Record<string, unknown> = {}
  parts.promise = new Promise((resolve, reject) => Object.assign(parts, { resolve, reject }))
  return parts
})

lend(ArrayBuffer.prototype, 'transferToFixedLength', function (this: ArrayBuffer, length = this.byteLength) {
  const moved = new Uint8Array(length)
  moved.set(new Uint8Array(this, 0, Math.min(length, this.byteLength)))
  structuredClone(this, { transfer: [this] }) // the engine's own leaves the old one empty, too
  return moved.buffer
})
