export interface Limit {
  /** 0: any number. */
  most: number
  attached: number
}

/**
 * How many documents can still be added, and the limit that says so. Each limit counts its own: that of a type the documents of this type,
 * that of the record all of them. What is replaced makes room for one more.
 */
export function freePlaces(limits: readonly Limit[], isReplacing = false): Limit & { free: number } {
  const counted = limits.map((limit) => ({
    ...limit,
    free: limit.most ? Math.max(0, limit.most - limit.attached + Number(isReplacing)) : Infinity,
  }))
  return counted.reduce((tightest, one) => (one.free < tightest.free ? one : tightest), { most: 0, attached: 0, free: Infinity })
}
