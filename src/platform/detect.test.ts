// @vitest-environment jsdom
import { afterEach, describe, expect, it, vi } from 'vitest';

const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) Safari/605';
const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) Mobile/15E148';
const ANDROID_PHONE = 'Mozilla/5.0 (Linux; Android 15; Pixel) Chrome/140 Mobile Safari/537';
const ANDROID_TABLET = 'Mozilla/5.0 (Linux; Android 15; Tab) Chrome/140 Safari/537';
const WINDOWS = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/140';
const LINUX = 'Mozilla/5.0 (X11; Linux x86_64) Chrome/140';

interface Device {
  userAgent?: string;
  platform?: string;
  touchPoints?: number;
  coarse?: boolean;
  shell?: 'ios' | 'android';
  screen?: readonly [number, number];
}

/** The constants are fixed when the module loads, so each device loads it anew. */
async function on(device: Device) {
  vi.resetModules();
  vi.stubGlobal('navigator', {
    userAgent: device.userAgent ?? '',
    platform: device.platform ?? '',
    maxTouchPoints: device.touchPoints ?? 0,
  });
  const [width, height] = device.screen ?? [0, 0];
  vi.stubGlobal('screen', { width, height });
  vi.stubGlobal('matchMedia', (query: string) => ({
    matches: query === '(pointer: coarse)' && device.coarse === true,
  }));
  if (device.shell) window.quorvanelleShell = { platform: device.shell, plugins: {} };
  return import('./detect');
}

afterEach(() => {
  vi.unstubAllGlobals();
  window.quorvanelleShell = undefined;
  window.quorvanelleDesktop = undefined;
  window.quorvanelleFrameless = undefined;
});

describe('devices', () => {
  const ipadInDesktopMode = { userAgent: MAC, platform: 'MacIntel', touchPoints: 5, coarse: true };
  const touchLaptop = { userAgent: WINDOWS, platform: 'Win32', touchPoints: 10 };
  const nativePhone = { userAgent: IPHONE, shell: 'ios', screen: [390, 844] } as const;
  const nativeIPad = { ...ipadInDesktopMode, shell: 'ios', screen: [820, 1180] } as const;

  it.each<[string, Device, string, string]>([
    ['iPad asking for desktop pages', ipadInDesktopMode, 'ios', 'tablet'],
    ['Mac', { userAgent: MAC, platform: 'MacIntel' }, 'mac', 'computer'],
    ['Windows laptop with a touch screen', touchLaptop, 'windows', 'computer'],
    ['Linux computer', { userAgent: LINUX, platform: 'Linux x86_64' }, 'linux', 'computer'],
    ['iPhone browser', { userAgent: IPHONE, touchPoints: 5 }, 'ios', 'phone'],
    ['Android phone', { userAgent: ANDROID_PHONE, touchPoints: 5 }, 'android', 'phone'],
    ['Android tablet', { userAgent: ANDROID_TABLET, touchPoints: 5 }, 'android', 'tablet'],
    ['phone app', nativePhone, 'ios', 'phone'],
    ['iPad app', nativeIPad, 'ios', 'iPad app'],
    ['nothing known', {}, 'unknown', 'computer'],
  ])('%s', async (_name, device, os, kind) => {
    const { detectOs, isPhone, isTablet, isIPadApp } = await on(device);
    expect(detectOs()).toBe(os);
    expect({ phone: isPhone(), tablet: isTablet(), iPadApp: isIPadApp() }).toEqual({
      phone: kind === 'phone',
      tablet: kind === 'tablet' || kind === 'iPad app',
      iPadApp: kind === 'iPad app',
    });
  });
});

it('knows both variants of the desktop host', async () => {
  const { isDesktopApp } = await on({});
  expect(isDesktopApp()).toBe(false);
  window.quorvanelleFrameless = {};
  expect(isDesktopApp()).toBe(true);
  window.quorvanelleFrameless = undefined;
  window.quorvanelleDesktop = { isDesktop: true };
  expect(isDesktopApp()).toBe(true);
});

it('reads the interface zoom, and 1 when there is none', async () => {
  const { getCssZoom } = await on({});
  expect(getCssZoom()).toBe(1);
  vi.stubGlobal('getComputedStyle', () => ({ getPropertyValue: () => '1.2' }));
  expect(getCssZoom()).toBe(1.2);
});
