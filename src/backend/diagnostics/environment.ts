import { desktopBridge } from '../../platform/desktopBridge';
import { IS_NATIVE, isDesktopApp, isInstalledPwa, PLATFORM } from '../../platform/detect';
import { readText, storedKeys } from '../../platform/storage';
import { redactSecrets } from './redact';

/** What only some browsers tell about themselves. */
interface Connection {
  effectiveType?: string;
  downlink?: number;
  rtt?: number;
  saveData?: boolean;
}
type TalkativeNavigator = Navigator & {
  userAgentData?: { platform?: string; mobile?: boolean };
  deviceMemory?: number;
  connection?: Connection;
  mozConnection?: Connection;
  webkitConnection?: Connection;
};
type Heap = { usedJSHeapSize: number; totalJSHeapSize: number; jsHeapSizeLimit: number };

const talkative = () => navigator as TalkativeNavigator;

/** The part of the report is null when the browser has no answer. */
function orNull<Part>(read: () => Part): Part | null {
  try {
    return read();
  } catch {
    return null;
  }
}

const megabytes = (bytes = 0) => Math.round((bytes / 1_048_576) * 10) / 10;

export function detectRuntime() {
  const standalone = isInstalledPwa();
  const browser = standalone ? 'pwa' : 'web';
  return {
    kind: isDesktopApp() ? 'desktop' : IS_NATIVE ? 'native' : browser,
    desktopVersion: desktopBridge()?.appVersion ?? null,
    nativePlatform: IS_NATIVE ? PLATFORM : null,
    standalone,
  };
}

export function describeDevice() {
  const { userAgent, userAgentData, platform, languages, language, deviceMemory } = talkative();
  return {
    userAgent,
    platform: userAgentData?.platform || platform || null,
    mobile: userAgentData?.mobile ?? null,
    languages: languages?.length ? [...languages] : [language],
    timezone: orNull(() => Intl.DateTimeFormat().resolvedOptions().timeZone),
    timezoneOffsetMin: new Date().getTimezoneOffset(),
    cores: navigator.hardwareConcurrency ?? null,
    deviceMemoryGB: deviceMemory ?? null,
    screen: { w: screen.width, h: screen.height, dpr: window.devicePixelRatio },
    viewport: { w: window.innerWidth, h: window.innerHeight },
    prefersDark: orNull(() => matchMedia('(prefers-color-scheme: dark)').matches),
    reducedMotion: orNull(() => matchMedia('(prefers-reduced-motion: reduce)').matches),
  };
}

export function describeNetwork() {
  const { connection, mozConnection, webkitConnection, onLine } = talkative();
  const link = connection ?? mozConnection ?? webkitConnection;
  return {
    online: onLine,
    effectiveType: link?.effectiveType ?? null,
    downlinkMbps: link?.downlink ?? null,
    rttMs: link?.rtt ?? null,
    saveData: link?.saveData ?? null,
  };
}

export function describeTiming() {
  return { navigation: orNull(navigationTiming), memory: orNull(heapFigures) };
}

function navigationTiming() {
  const [entry] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  if (!entry) return null;
  return {
    type: entry.type,
    ttfbMs: Math.round(entry.responseStart),
    domContentLoadedMs: Math.round(entry.domContentLoadedEventEnd),
    loadMs: Math.round(entry.loadEventEnd),
    transferBytes: entry.transferSize || null,
  };
}

function heapFigures() {
  const { memory } = performance as Performance & { memory?: Heap };
  if (!memory) return null;
  return {
    usedMB: megabytes(memory.usedJSHeapSize),
    totalMB: megabytes(memory.totalJSHeapSize),
    limitMB: megabytes(memory.jsHeapSizeLimit),
  };
}

export async function describeStorage() {
  return { estimate: await storageEstimate(), local: dumpOwnStorage() };
}

async function storageEstimate() {
  try {
    const { usage, quota } = await navigator.storage.estimate();
    return { usageMB: megabytes(usage), quotaMB: megabytes(quota) };
  } catch {
    return null;
  }
}

const SECRET_KEY = /token|auth|session|secret|key|password|pin/i;
/** A word or a number says how something is set. Anything else may be what people wrote. */
const SETTING = /^[\w.-]{0,120}$/;

/** The application's own stored keys with what is set there; secret ones are never read. */
export function dumpOwnStorage(): Record<string, string> {
  const own = storedKeys().filter((key) => key.startsWith('qv_'));
  return Object.fromEntries(
    own.map((key) => [key, SECRET_KEY.test(key) ? '«oculto»' : described(readText(key) ?? '')]),
  );
}

const described = (value: string) =>
  SETTING.test(redactSecrets(value)) ? value : `(${value.length} chars)`;
