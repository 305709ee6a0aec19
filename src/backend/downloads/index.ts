import { traducir } from '../../i18n';
import { APP_STORE_PROVIDER_ID, APP_STORE_URL } from '../../platform/deployment';
import { detectOs, type OsFamily } from '../../platform/detect';
import { BACKEND_URL } from '../config';

export interface DesktopDownload {
  os: OsFamily;
  /** The system's display name. */
  short: string;
  label: string;
  version: string;
  url: string;
}

export const RELEASES_BASE_URL = `${BACKEND_URL}/storage/v1/object/public/releases`;

const MAC = { os: 'mac', short: 'macOS', label: traducir('Descargar para macOS') } as const;
const WINDOWS = {
  os: 'windows',
  short: 'Windows',
  label: traducir('Descargar para Windows'),
} as const;
const ANDROID = { os: 'android', short: 'Android', label: traducir('Descargar el APK') } as const;

/** Shown at once, until a release manifest names the newest version. */
export const DESKTOP_DOWNLOADS = {
  mac: { ...MAC, version: '2.0.7', url: released('Quorvanelle-2.0.7-arm64.dmg') },
  windows: { ...WINDOWS, version: '2.0.7', url: released('Quorvanelle-Setup-2.0.7.exe') },
  android: { ...ANDROID, version: '1.4.10', url: released('android/Quorvanelle-1.4.10.apk') },
} satisfies Record<string, DesktopDownload>;

/** What the sign-in page offers; its macOS entry is fixed, its Windows entry follows the manifest. */
export const SIGN_IN_DOWNLOADS = {
  mac: { ...MAC, version: '2.0.47', url: released('Quorvanelle-2.0.47-arm64.dmg') },
  windows: { ...WINDOWS, version: '2.0.6', url: released('Quorvanelle-Setup-2.0.6.exe') },
} satisfies Record<string, DesktopDownload>;

export function desktopDownloadFor(os: OsFamily = detectOs()): DesktopDownload | null {
  if (os === 'windows') return DESKTOP_DOWNLOADS.windows;
  if (os === 'mac' || os === 'ios') return DESKTOP_DOWNLOADS.mac;
  return null;
}

export const fetchMacDownload = () =>
  fetchReleaseManifest(released('latest.json'), DESKTOP_DOWNLOADS.mac);
export const fetchWindowsDownload = (builtIn: DesktopDownload = DESKTOP_DOWNLOADS.windows) =>
  fetchReleaseManifest(released('latest-win.json'), builtIn);
export const fetchAndroidDownload = () =>
  fetchReleaseManifest(released('latest-android.json'), DESKTOP_DOWNLOADS.android);

/** The built-in entry with the newest version and address, or null: then the built-in one stays. */
export async function fetchReleaseManifest(
  address: string,
  builtIn: DesktopDownload,
): Promise<DesktopDownload | null> {
  try {
    const response = await fetch(address, { cache: 'no-store' });
    if (!response.ok) return null;
    const { url, version } = await response.json();
    if (!url || !version) return null;
    return { ...builtIn, url: String(url), version: String(version) };
  } catch {
    return null;
  }
}

/** The App Store listing, with the campaign that brought the visitor. */
export function appStoreCampaignUrl(
  campaign: string | null | undefined,
  providerId = APP_STORE_PROVIDER_ID,
): string {
  if (!campaign || !providerId) return APP_STORE_URL;
  const name = campaign
    .toLowerCase()
    .replace(/[^a-z0-9._-]+/g, '_')
    .slice(0, 40);
  return `${APP_STORE_URL}?pt=${encodeURIComponent(providerId)}&ct=${encodeURIComponent(name)}&mt=8`;
}

function released(file: string): string {
  return `${RELEASES_BASE_URL}/${file}`;
}
