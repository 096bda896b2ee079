import type { DayPart } from './dayParts.ts'

/** Where an entry lies in the column of its day, in per cent of the width. */
export interface Placed {
  part: DayPart
  from: number
  to: number
  left: number
  width: number
  /** How many minutes of it can be seen before another one lies on it. */
  seen?: number
}

/** How many minutes are as high as a line of words. */
const least = 20
/** Of a later entry a week lets the earlier one be seen for so long, if there is as much. */
const readable = 30
const indent = 16
const deepest = 4

/** The entries of a day, but for those that take all of it. Side by side where they overlap; in a week later ones lie on earlier ones. */
export function placeParts(parts: readonly DayPart[], isWeek: boolean): Placed[] {
  const all = parts
    .filter(({ isWhole }) => !isWhole)
    .map((part): Placed => {
      const from = Math.min(part.from, 1440 - least)
      return { part, from, to: Math.max(part.to, from + least), left: 0, width: 100 }
    })
    .sort((one, other) => one.from - other.from)
  if (isWeek) layOver(all)
  else for (const cluster of clustersOf(all)) share(cluster, 0)
  return all
}

/** Entries that overlap, also by way of others. */
function clustersOf(all: readonly Placed[]): Placed[][] {
  const clusters: Placed[][] = []
  let end = 0
  for (const one of all) {
    if (one.from >= end) clusters.push([])
    clusters.at(-1)!.push(one)
    end = Math.max(end, one.to)
  }
  return clusters
}

/** Gives each the first column that is free by then, and all the same width. */
function share(cluster: readonly Placed[], from: number): void {
  const ends: number[] = []
  const columns = cluster.map((one) => {
    const free = ends.findIndex((end) => end <= one.from)
    const column = free < 0 ? ends.length : free
    ends[column] = one.to
    return column
  })
  const width = (100 - from) / ends.length
  for (const [index, one] of cluster.entries()) Object.assign(one, { left: from + columns[index]! * width, width })
}

/** Those that begin almost together share the width; a later one lies on the earlier ones, a little to the right. */
function layOver(all: readonly Placed[]): void {
  const groups: { members: Placed[]; depth: number }[] = []
  for (const one of all) {
    const under = groups.filter(({ members }) => members.some(({ to }) => to > one.from))
    const together = under.find(({ members }) => members.some(({ from, to }) => to > one.from && one.from - from < readable))
    if (together) together.members.push(one)
    else {
      for (const { members } of under) for (const member of members) if (member.to > one.from) member.seen ??= one.from - member.from
      groups.push({ members: [one], depth: Math.max(-1, ...under.map(({ depth }) => depth)) + 1 })
    }
  }
  for (const { members, depth } of groups) share(members, Math.min(depth, deepest) * indent)
}
