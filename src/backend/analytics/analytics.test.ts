// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { writeCookie } from '../../platform/cookies';

vi.mock('../../platform/deployment', () => ({
  ANALYTICS_MEASUREMENT_ID: 'G-ABCDEF1234',
  ANALYTICS_LOADER_URL: 'https://measure.test/tag.js',
  ANALYTICS_PRODUCTION_HOSTS: ['localhost'],
  PRODUCT_WEB_DOMAINS: ['quorvanelle.test'],
}));

const RECORD = '6f1c2a34-9b1e-4c55-8a77-0123456789ab';

type TagWindow = { dataLayer?: ArrayLike<unknown>[]; gtag?: unknown } & Record<string, unknown>;
const page = window as unknown as TagWindow;

/** Each test is a page of its own: the tag is loaded once a page. */
async function openPage(address: string, { zone = 'America/Montevideo', gpc = false } = {}) {
  history.replaceState(null, '', address);
  vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue({
    timeZone: zone,
  } as Intl.ResolvedDateTimeFormatOptions);
  Object.defineProperty(navigator, 'globalPrivacyControl', { value: gpc, configurable: true });
  vi.resetModules();
  return import('.');
}

const sent = () => [...(page.dataLayer ?? [])].map((entry) => Array.from(entry));
const eventsSent = () => sent().filter(([command]) => command === 'event');

beforeEach(() => {
  vi.spyOn(document, 'addEventListener');
  localStorage.clear();
  for (const name of ['qv-analytics-consent', '_ga', '_ga_ABCDEF1234', 'other']) {
    writeCookie(`${name}=; path=/; max-age=0`);
  }
  delete page.dataLayer;
  delete page.gtag;
  document.head.replaceChildren();
});

afterEach(() => {
  for (const [type, listener] of vi.mocked(document.addEventListener).mock.calls) {
    document.removeEventListener(type, listener, true);
  }
  vi.restoreAllMocks();
});

describe('consent', () => {
  test.each([
    { zone: 'Europe/Madrid', gpc: false, allowed: false, banner: true },
    { zone: 'Atlantic/Canary', gpc: false, allowed: false, banner: true },
    { zone: 'America/Montevideo', gpc: false, allowed: true, banner: false },
    { zone: '', gpc: false, allowed: true, banner: false },
    { zone: 'Europe/Madrid', gpc: true, allowed: false, banner: false },
    { zone: 'America/Montevideo', gpc: true, allowed: false, banner: false },
  ])(
    'without a decision in "$zone", privacy signal $gpc',
    async ({ zone, gpc, allowed, banner }) => {
      const analytics = await openPage('/', { zone, gpc });
      expect(analytics.analyticsAllowed()).toBe(allowed);
      expect(analytics.consentBannerNeeded()).toBe(banner);

      analytics.decideConsent('granted');
      expect(analytics.analyticsAllowed()).toBe(true);
      analytics.decideConsent('denied');
      expect(analytics.analyticsAllowed()).toBe(false);
      expect(analytics.consentBannerNeeded()).toBe(false);
    },
  );

  test('the cookie speaks before the stored key, and only in the two known words', async () => {
    const { readConsent } = await openPage('/');
    localStorage.setItem('qv-analytics-consent', 'granted');
    expect(readConsent()).toBe('granted');
    writeCookie('qv-analytics-consent=denied; path=/');
    expect(readConsent()).toBe('denied');
    writeCookie('qv-analytics-consent=maybe; path=/');
    expect(readConsent()).toBeNull();
  });
});

describe('what is sent', () => {
  test('nothing at all before consent where it is needed', async () => {
    const analytics = await openPage('/login', { zone: 'Europe/Madrid' });
    analytics.loadAnalyticsTag();
    analytics.trackPageView('/login');
    expect(sent()).toEqual([]);
    expect(document.querySelector('script')).toBeNull();

    analytics.decideConsent('granted');
    analytics.trackPageView('/login');
    expect(eventsSent()).toHaveLength(1);
    expect(document.querySelectorAll('script')).toHaveLength(1);
  });

  test('no command carries a token, an e-mail or a record id of the address', async () => {
    const address = `/workspace/${RECORD}?token=SECRET&email=ana%40mail.test&utm_source=news&gclid=`;
    const analytics = await openPage(address);
    vi.spyOn(document, 'referrer', 'get').mockReturnValue(
      `${location.origin}/confirm-email?token=SECRET&email=ana%40mail.test`,
    );
    analytics.loadAnalyticsTag();
    analytics.setAnalyticsUser('u1');
    analytics.trackPageView(location.pathname);
    analytics.trackFeature('create-task', { action: 'backend' });
    analytics.trackFunnelEvent('email_confirmed', { desde_link: true });
    analytics.trackLogin('password');
    document.body.innerHTML = '<button data-track="nuevo"><i>+</i></button>';
    document.querySelector('i')?.click();

    expect(eventsSent().map(([, name]) => name)).toEqual([
      'page_view',
      'feature_use',
      'email_confirmed',
      'login',
      'feature_use',
    ]);
    for (const [, , fields] of eventsSent()) {
      expect(fields).toMatchObject({
        page_location: `${location.origin}/workspace/:id?utm_source=news`,
        page_referrer: `${location.origin}/confirm-email`,
      });
    }
    expect(JSON.stringify(sent())).not.toMatch(/SECRET|mail\.test|6f1c2a34/);
  });

  test('a shared page is sent without its slug, and unknown funnel steps not at all', async () => {
    const analytics = await openPage('/share/plan-secreto');
    analytics.loadAnalyticsTag();
    analytics.trackPageView('/share/plan-secreto');
    analytics.trackFunnelEvent('otra_cosa' as 'signup_view');
    expect(eventsSent()).toHaveLength(1);
    expect(eventsSent()[0]?.[2]).toMatchObject({ page_path: '/share/:slug' });
  });

  test('refusing removes the cookies and silences the page until it is allowed again', async () => {
    const analytics = await openPage('/workspace');
    analytics.loadAnalyticsTag();
    writeCookie('_ga=GA1.1.1.2; path=/');
    writeCookie('_ga_ABCDEF1234=GS1.1.3; path=/');
    writeCookie('other=1; path=/');

    analytics.decideConsent('denied');
    analytics.trackPageView('/workspace');
    expect(document.cookie).toContain('other=1');
    expect(document.cookie).not.toContain('_ga');
    expect(page['ga-disable-G-ABCDEF1234']).toBe(true);
    expect(eventsSent()).toEqual([]);

    analytics.decideConsent('granted');
    analytics.trackPageView('/workspace');
    expect(page['ga-disable-G-ABCDEF1234']).toBe(false);
    expect(eventsSent()).toHaveLength(1);
    expect(document.querySelectorAll('script')).toHaveLength(1);
  });
});
