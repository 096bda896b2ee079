/** What a component is loaded with, as pages write it: entry by entry. */
export class PluginConfig {
  readonly dataMap: Record<string, unknown> = {}

  put(key: string, value: unknown): void {
    this.dataMap[key] = value
  }

  get(key: string): unknown {
    return Object.hasOwn(this.dataMap, key) ? this.dataMap[key] : undefined
  }
}

/** The same as one object. */
interface ComponentPluginMetadata {
  'target-id'?: string
  compData: Readonly<Record<string, unknown>>
  cacheComp: boolean
}

export type LoadData = ComponentPluginMetadata | PluginConfig

/** What only dashboards and their filters are told. */
type DashboardData = 'metadataname' | 'deviceType' | 'dateFormat'

export const readLoadData = (data: LoadData, key: keyof ComponentPluginMetadata | DashboardData): unknown =>
  data instanceof PluginConfig ? data.get(key) : (data as unknown as Record<string, unknown>)[key]
