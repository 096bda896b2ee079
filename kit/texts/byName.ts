/** Values by names that others give, such as columns: what nobody has put there isn't there, not even "constructor". */
export const byName = <Value>(...given: Record<string, Value>[]): Record<string, Value> => Object.assign(Object.create(null), ...given)
