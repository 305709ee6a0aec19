import { pageSettings } from './pageSettings';

/**
 * What differs between one deployment and another. The server's DEPLOYMENT setting gives these values
 * by name; the defaults call no outside service.
 */
const given = (pageSettings().deployment ?? {}) as Record<string, unknown>;

const text = (name: string, fallback = '') =>
  typeof given[name] === 'string' ? given[name] : fallback;

const list = (name: string, fallback: string[] = []) => {
  const value = given[name];
  return Array.isArray(value) ? value.filter((entry) => typeof entry === 'string') : fallback;
};

/** Nothing is measured unless the id, the loader and this page's host are all set. */
export const ANALYTICS_MEASUREMENT_ID = text('analyticsMeasurementId');
export const ANALYTICS_LOADER_URL = text('analyticsLoaderUrl');
export const ANALYTICS_PRODUCTION_HOSTS = list('analyticsProductionHosts');

/** The product's own web domains: they share the consent and theme cookies. */
export const PRODUCT_WEB_DOMAINS = list('productWebDomains');

/** Hosts that people only pass through, never the source of a visit. */
export const EXCLUDED_REFERRER_HOSTS = [
  ...PRODUCT_WEB_DOMAINS,
  ...list('signInHosts', ['accounts.google.com', 'appleid.apple.com']),
];

/** Whether the backend lets people in with their account at Google. */
export const HAY_GOOGLE = given.googleSignIn === true;

/** The host's own page where people get the applications, those of phones too. */
export const DOWNLOADS_PAGE_URL = text('downloadsPageUrl');

/** Whether there are desktop and phone applications to download. Until then nothing offers them. */
export const HAY_APPS = given.appsPublished === true && DOWNLOADS_PAGE_URL !== '';

export const APP_STORE_URL = text('appStoreUrl', 'https://apps.apple.com/');
export const APP_STORE_PROVIDER_ID = text('appStoreProviderId');

/** The URL scheme under which the phone app and the desktop host open links. */
export const APP_SCHEME = text('appScheme', 'quorvanelle');

/** Accounts that count as early users whatever their own flag says. */
export const EARLY_USER_IDS = list('earlyUserIds');

/** Where the product's connector stands among those of Claude, and among the plugins of ChatGPT. */
export const CLAUDE_DIRECTORY_URL = text('claudeDirectoryUrl');
export const CHATGPT_DIRECTORY_URL = text('chatgptDirectoryUrl');

/** Where the browser extension that saves pages is installed from. */
export const CLIPPER_STORE_URL = text('clipperStoreUrl');

/** Where Gemini is used in a browser. */
export const GEMINI_WEB_ADDRESS = text('geminiWebAddress', 'gemini.google.com');

/** The public web site, where the terms of use and the privacy policy are read. */
export const PRODUCT_SITE_URL = text('productSiteUrl');

/** The phone app's own identifier, which is also the scheme of its sign-in return address. */
export const PHONE_APP_ID = text('phoneAppId', 'app.quorvanelle.phone');

/** Where people make passwords for applications such as this one. */
export const APPLE_ACCOUNT_URL = text('appleAccountUrl', 'https://account.apple.com/');
