import {
  ONE_YEAR_S,
  pageCookies,
  readCookie,
  sharedDomainAttribute,
  writeCookie,
} from '../../platform/cookies';
import { ANALYTICS_MEASUREMENT_ID, ANALYTICS_PRODUCTION_HOSTS } from '../../platform/deployment';
import { IS_NATIVE } from '../../platform/detect';
import { readText, writeText } from '../../platform/storage';

export type ConsentDecision = 'granted' | 'denied';

const CONSENT_NAME = 'qv-analytics-consent';

/** Beginnings of the time-zone names where measuring needs the person's agreement first. */
const CONSENT_ZONES = [
  'Europe/',
  'Atlantic/Azores',
  'Atlantic/Canary',
  'Atlantic/Madeira',
  'Atlantic/Faroe',
  'Atlantic/Reykjavik',
  'Africa/Ceuta',
  'Asia/Nicosia',
  'Asia/Famagusta',
  'America/Cayenne',
  'America/Guadeloupe',
  'America/Martinique',
  'America/Miquelon',
  'Indian/Mayotte',
  'Indian/Reunion',
];

export function readConsent(): ConsentDecision | null {
  const stored = readCookie(pageCookies(), CONSENT_NAME) ?? readText(CONSENT_NAME);
  return stored === 'granted' || stored === 'denied' ? stored : null;
}

export function writeConsent(decision: ConsentDecision): void {
  const secure = location.protocol === 'https:' ? '; secure' : '';
  const domain = sharedDomainAttribute(location.hostname);
  writeCookie(
    `${CONSENT_NAME}=${decision}; path=/; max-age=${ONE_YEAR_S}; samesite=lax${secure}${domain}`,
  );
  writeText(CONSENT_NAME, decision);
}

export function inConsentRegion(): boolean {
  try {
    const zone = Intl.DateTimeFormat().resolvedOptions().timeZone ?? '';
    return CONSENT_ZONES.some((beginning) => zone.startsWith(beginning));
  } catch {
    return true;
  }
}

export function globalPrivacyControlOn(): boolean {
  return (
    typeof navigator !== 'undefined' &&
    (navigator as { globalPrivacyControl?: unknown }).globalPrivacyControl === true
  );
}

export function analyticsAllowed(): boolean {
  const decision = readConsent();
  if (decision) return decision === 'granted';
  return !globalPrivacyControlOn() && !inConsentRegion();
}

export function consentBannerNeeded(): boolean {
  return !readConsent() && !globalPrivacyControlOn() && inConsentRegion();
}

/** Whether this deployment measures anything here. Where it doesn't, there is nothing to ask. */
export function measuresHere(): boolean {
  if (typeof window === 'undefined' || IS_NATIVE || !ANALYTICS_MEASUREMENT_ID) return false;
  return ANALYTICS_PRODUCTION_HOSTS.includes(location.hostname);
}

export const canSendAnalytics = (): boolean => measuresHere() && analyticsAllowed();
