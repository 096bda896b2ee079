import { ComponentLoaderService, type ComponentReference } from './ComponentLoaderService.ts'
import { findEntry } from './entries.ts'
import { forPages, place } from './HostPlugin.ts'
import { type PluginConfig, readLoadData } from './PluginConfig.ts'
import { PluginEvtEmitter } from './PluginEvtEmitter.ts'

/** Many dashboards may be open at once: each is known by its own name. */
const keyOf = (entry: string, dashboard: unknown): string => `${entry}_${dashboard}`

/** Dashboards and their filters, as pages find them. */
export const HostDashboard = {
  ...forPages,
  has: (entry: string): boolean => findEntry(entry) !== undefined,
  loadDashboard: (entry: string, config: PluginConfig, _: unknown, emitter?: PluginEvtEmitter): ComponentReference =>
    place(entry, keyOf(entry, readLoadData(config, 'metadataname')), config, emitter),
  detachDashboard: (entry: string, dashboard: string): void => ComponentLoaderService.detachView(keyOf(entry, dashboard)),
  destroyDashboard: (entry: string, dashboard: string): void => ComponentLoaderService.destroyComponent(keyOf(entry, dashboard)),
  /** The user has gone to the tab of that dashboard. */
  onTabChange: new PluginEvtEmitter(),
}
