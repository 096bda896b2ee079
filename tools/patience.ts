/** What a test waits for comes at once on a quiet machine only. By themselves these two wait a second, where `expect.poll` has ten. */
import { vi } from 'vitest'

const longest = 10_000
const { waitFor, waitUntil } = vi
vi.waitFor = (check, options = longest) => waitFor(check, options)
vi.waitUntil = (check, options = longest) => waitUntil(check, options)
