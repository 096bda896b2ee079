import { getHostURL } from './serverAddress.ts'

const byPlatform: Record<string, readonly string[]> = {
  'Mac OS': ['Macintosh', 'MacIntel', 'MacPPC', 'Mac68K'],
  iOS: ['iPhone', 'iPad', 'iPod'],
  Windows: ['Win32', 'Win64', 'Windows', 'WinCE'],
}

/** From what the web view says of itself. An Android phone calls its platform Linux. */
export function getCurrentOS({ platform, userAgent }: Pick<Navigator, 'platform' | 'userAgent'> = navigator): string | null {
  const [known] = Object.keys(byPlatform).filter((name) => byPlatform[name]!.includes(platform))
  return known ?? (userAgent.includes('Android') ? 'Android' : platform.includes('Linux') ? 'Linux' : null)
}

/** In the web view of an iPhone, what lies over the page takes its place in it. */
export function setIOSOverlayPosition(): void {
  if (getHostURL() && getCurrentOS() === 'iOS') document.documentElement.style.setProperty('--overlay-position', 'relative')
}
