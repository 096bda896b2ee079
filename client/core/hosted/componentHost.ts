import { onPage } from '../../../kit/window.ts'

type Has = (name: string) => boolean

/** Whether the component host has a screen of that name. What leads to one isn't drawn without it. */
export const hasComponent = (name: string): boolean => onPage<Has>('HostPlugin.has')?.(name) ?? false

/** All dashboards stand in one screen of the component host. */
export const hasDashboards = (): boolean => onPage<Has>('HostDashboard.has')?.('dashboard') ?? false

/** The component host comes after the first screen, and not to every page. Until then nobody can say what it has. */
export async function hostLoaded(): Promise<void> {
  await onPage<() => Promise<void>>('loadHostScript')?.()
}
