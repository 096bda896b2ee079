import type { FieldKind } from '../client/fields/FieldKind.ts'
import { healthKinds } from './health/healthKinds.ts'
import { mapFields } from './maps/mapField.ts'
import { toggles } from './switches/toggle.ts'
import { tags } from './tags/tags.ts'
import { warehouse } from './warehouse/warehouse.ts'

/** The kinds of field that have a format of their own. */
export const formatKinds: readonly FieldKind[] = [...toggles, ...healthKinds, tags, ...mapFields, warehouse]
