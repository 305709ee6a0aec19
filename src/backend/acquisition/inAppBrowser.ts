import { pageCookies } from '../../platform/cookies';
import { IS_NATIVE } from '../../platform/detect';
import { analyticsIdsFromCookies } from './analyticsIds';

export type InAppBrowser = 'facebook' | 'instagram' | 'tiktok' | 'linkedin' | 'otro';

const SIGNS: [RegExp, InAppBrowser][] = [
  [/FBAN|FBAV|FB_IAB|FBIOS/i, 'facebook'],
  [/Instagram/i, 'instagram'],
  [/musical_ly|BytedanceWebview|TikTok/i, 'tiktok'],
  [/LinkedInApp/i, 'linkedin'],
  [/; wv\)|Line\/|Twitter|Snapchat/i, 'otro'],
];

/** The social app whose embedded browser shows the page: providers refuse to sign people in there. */
export function detectInAppBrowser(userAgent: string): InAppBrowser | null {
  return SIGNS.find(([sign]) => sign.test(userAgent))?.[1] ?? null;
}

export function isInAppBrowser(userAgent = navigator.userAgent): boolean {
  return !IS_NATIVE && detectInAppBrowser(userAgent) !== null;
}

/** The address that reopens this page in Chrome on Android, as the same visitor. */
export function chromeIntentUrl(address = location.href, cookies = pageCookies()): string | null {
  if (!URL.canParse(address)) return null;
  const url = new URL(address);
  const visitor = analyticsIdsFromCookies(cookies).ga_client_id;
  if (visitor) url.searchParams.set('qv_cid', visitor);
  return `intent://${url.host}${url.pathname}${url.search}#Intent;scheme=https;package=com.android.chrome;end`;
}
