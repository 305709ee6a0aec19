import {
  detectOs,
  IS_ANDROID,
  IS_IOS,
  IS_NATIVE,
  isDesktopApp,
  isIPadApp,
  isPhone,
} from './detect';

/** Where the application runs, in the names that measurements and registrations use. */
export function platformName(): string {
  if (IS_NATIVE && IS_IOS) return isIPadApp() ? 'ipad' : 'ios';
  if (IS_NATIVE && IS_ANDROID) return 'android';
  if (!isDesktopApp()) return 'web';
  const os = detectOs();
  return os === 'windows' || os === 'linux' ? `desktop_${os}` : 'desktop_mac';
}

/** The same, with the browser's kind of device. */
export function platformDetail(): string {
  const name = platformName();
  if (name !== 'web') return name;
  if (!isPhone()) return 'web_escritorio';
  if (/android/i.test(navigator.userAgent)) return 'web_movil_android';
  if (/iphone|ipod/i.test(navigator.userAgent)) return 'web_movil_iphone';
  return 'web_movil';
}
