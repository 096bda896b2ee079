/** What the client calls when a record is booked that somebody here waits for. */
interface VetraHost {
  addNewTranfeed(tranId: string): void
}

/** Puts it on the page; what it gives back takes it away, unless somebody else waits by then. */
export function putVetraHost(host: VetraHost): () => void {
  const page = window as { vetraHost?: VetraHost }
  page.vetraHost = host
  return () => {
    if (page.vetraHost === host) delete page.vetraHost
  }
}
