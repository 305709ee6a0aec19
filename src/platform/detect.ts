import { desktopBridge, isFramelessHost } from './desktopBridge';
import { nativeShell } from './nativeShell';

export type OsFamily = 'ios' | 'android' | 'windows' | 'mac' | 'linux' | 'unknown';

export const IS_NATIVE = nativeShell() !== null;
export const PLATFORM = nativeShell()?.platform ?? 'web';
export const IS_IOS = PLATFORM === 'ios';
export const IS_ANDROID = PLATFORM === 'android';
export const IS_NATIVE_IOS = IS_NATIVE && IS_IOS;

const IPAD_SHORTER_SIDE = 700;
const DESKTOP_HOST_USER_AGENT = /QuorvanelleDesktop/i;

export function detectOs(): OsFamily {
  const { userAgent, platform, touchPoints } = browser();
  if (/iPhone|iPad|iPod/i.test(userAgent)) return 'ios';
  // An iPad that asks for desktop pages calls itself a Mac; no Mac has several touch points.
  if (platform === 'MacIntel' && touchPoints > 1) return 'ios';
  if (/Android/i.test(userAgent)) return 'android';
  if (platform.includes('Win') || /Windows/i.test(userAgent)) return 'windows';
  if (platform.includes('Mac') || /Macintosh|Mac OS X/i.test(userAgent)) return 'mac';
  if (platform.includes('Linux')) return 'linux';
  return 'unknown';
}

export function isDesktopApp(): boolean {
  return desktopBridge() !== null || isFramelessHost();
}

/** For code that must know before the host has put its bridge on the window. */
export function isDesktopHostUserAgent(): boolean {
  return DESKTOP_HOST_USER_AGENT.test(browser().userAgent);
}

export function isIPadApp(): boolean {
  if (!IS_NATIVE_IOS || typeof window === 'undefined') return false;
  const { width, height } = window.screen;
  return Math.min(width, height) >= IPAD_SHORTER_SIDE;
}

export function isPhone(): boolean {
  if (IS_NATIVE_IOS) return !isIPadApp();
  const { userAgent } = browser();
  if (/iPhone|iPod/i.test(userAgent)) return true;
  if (/Android/i.test(userAgent)) return /Mobile/i.test(userAgent);
  return /webOS|BlackBerry|IEMobile|Opera Mini/i.test(userAgent);
}

export function isTablet(): boolean {
  if (isPhone()) return false;
  const { userAgent, touchPoints } = browser();
  if (/iPad|Android/i.test(userAgent)) return true;
  if (touchPoints <= 1) return false;
  return /Macintosh|Mac OS X/i.test(userAgent) || esPunteroGrueso();
}

export function isIPhoneBrowser(): boolean {
  return !IS_NATIVE && /iPhone|iPod/i.test(browser().userAgent);
}

export function isAndroidBrowser(): boolean {
  return !IS_NATIVE && /Android/i.test(browser().userAgent);
}

/** A finger, not a mouse. */
export function esPunteroGrueso(): boolean {
  return mediaMatches('(pointer: coarse)');
}

export function isInstalledPwa(): boolean {
  return mediaMatches('(display-mode: standalone)') || browser().standalone;
}

/** "⌘K" on a Mac and its relatives, "Ctrl+K" elsewhere. */
export const shortcutLabel = (key: string): string => (isApple() ? `⌘${key}` : `Ctrl+${key}`);

/** Only there the command key is one of the page's: elsewhere it belongs to the system. */
export function isApple(): boolean {
  const os = detectOs();
  return os === 'mac' || os === 'ios';
}

/** Measured rectangles are in zoomed pixels, lengths in styles are not: divide by this. */
export function getCssZoom(): number {
  if (typeof window === 'undefined') return 1;
  const zoom = Number(window.getComputedStyle(document.documentElement).getPropertyValue('zoom'));
  return Number.isFinite(zoom) && zoom > 0 ? zoom : 1;
}

function browser() {
  const page: Partial<Navigator> & { standalone?: boolean } =
    typeof navigator === 'undefined' ? {} : navigator;
  return {
    userAgent: page.userAgent ?? '',
    platform: page.platform ?? '',
    touchPoints: page.maxTouchPoints ?? 0,
    standalone: page.standalone === true,
  };
}

function mediaMatches(query: string): boolean {
  return typeof window !== 'undefined' && Boolean(window.matchMedia?.(query).matches);
}
