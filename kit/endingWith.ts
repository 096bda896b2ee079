/** For what ends by itself, or with what it stands in. */
export function endingWith(outer?: AbortSignal): AbortController {
  const own = new AbortController()
  const end = (): void => own.abort()
  outer?.addEventListener('abort', end, { signal: own.signal })
  if (outer?.aborted) end()
  return own
}
