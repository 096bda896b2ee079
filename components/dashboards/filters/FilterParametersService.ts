import { BehaviorSubject, type Observable } from 'rxjs'
import { ofUser } from '../../../kit/ofUser.ts'
import type { FilterValues } from '../../../wire/figures/hosted/filterText.ts'

const chosen = ofUser(() => new Map<string, BehaviorSubject<FilterValues>>())

function valuesOf(name: string): BehaviorSubject<FilterValues> {
  const known = chosen().get(name) ?? new BehaviorSubject<FilterValues>({})
  chosen().set(name, known)
  return known
}

/** What the user has chosen in the filters of each dashboard, until he signs out. What he has left alone isn't in it: it keeps to its default, also tomorrow. */
export const FilterParametersService = {
  filterTitle: 'Search Scope',
  setFilterParameters: (name: string, values: FilterValues): void => valuesOf(name).next(values),
  getFilterParameters: (name: string): Observable<FilterValues> => valuesOf(name).asObservable(),
  getFilterValues: (name: string): FilterValues => valuesOf(name).value,
}
