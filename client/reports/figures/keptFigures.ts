import { oneByOne } from '../../../kit/oneByOne.ts'
import { readArray } from '../../../kit/texts/readObject.ts'
import type { DataQuery } from '../../../wire/figures/componentData.ts'
import { forgetReply } from '../../core/requests/ask.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

/** Whatever a source is told decides what it says. The first word tells the device what it can spare. */
export const figuresKey = ({ from, name, report, view, filters }: DataQuery): string =>
  ['FIGURES', from, name, report, view, ...filters.map((pair) => pair.join('='))].join('~')

/** Rows. Each choice of filters brings others, and a phone that is full of them has no room for orders. */
const most = 10_000
/** A reply of a single row has a key and a date, too. */
const least = 10

const listKey = 'KEPT_FIGURES'
const inTurn = oneByOne()

/** The server has given figures that are kept now: those that were asked for longest ago make way for them. */
export const noteFigures = (key: string, rows: number): Promise<void> =>
  inTurn(async () => {
    const before = readArray(await ZynStorage.getItem(listKey)) as [key: string, rows: number][]
    const all: typeof before = [[key, rows + least], ...before.filter(([one]) => one !== key)]
    let sum = all.reduce((rows, [, count]) => rows + count, 0)
    while (sum > most && all.length > 1) {
      const [gone, count] = all.pop()!
      sum -= count
      await forgetReply(gone)
    }
    await ZynStorage.setItem(listKey, JSON.stringify(all))
  })
