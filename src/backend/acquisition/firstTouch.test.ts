// @vitest-environment jsdom
import { describe, expect, test, vi } from 'vitest';
import { analyticsIdsFromCookies } from './analyticsIds';
import {
  type AcquisitionRecord,
  captureFirstTouch,
  mergeFirstTouch,
  sourceLabel,
} from './firstTouch';
import { chromeIntentUrl, detectInAppBrowser } from './inAppBrowser';

vi.mock('../../platform/deployment', () => ({
  ANALYTICS_MEASUREMENT_ID: 'G-ABCDEF1234',
  PRODUCT_WEB_DOMAINS: ['quorvanelle.test'],
  EXCLUDED_REFERRER_HOSTS: ['quorvanelle.test', 'accounts.google.com'],
}));

const NOW = new Date('2027-01-01T10:00:00Z');
const visit = (query = '', referrer = '') =>
  captureFirstTouch(`https://app.quorvanelle.test/login${query}`, referrer, NOW);

describe('capturing a visit', () => {
  test.each<[string, string, string, Partial<AcquisitionRecord>]>([
    ['nothing known', '', '', {}],
    ['a referring site', '', 'https://Blog.Example/post?x=1', { referrer: 'blog.example' }],
    ['our own site', '', 'https://www.quorvanelle.test/', {}],
    ['the way through a sign-in host', '', 'https://accounts.google.com/o', {}],
    ['a referrer handed on', '?qv_ref=News.Example', '', { referrer: 'news.example' }],
    ['a handed-on referrer with a path', '?qv_ref=news.example/a', '', {}],
    ['a handed-on referrer with a port', '?qv_ref=news.example:80', '', {}],
    ['a landing path handed on', '?qv_landing=/Precios', '', { landing: '/precios' }],
    ['a landing path with a blank', '?qv_landing=/a%20b', '', {}],
    ['a blank parameter', '?utm_source=%20%20', '', {}],
    [
      'long values',
      `?gclid=${'g'.repeat(600)}&oppref=${'o'.repeat(600)}`,
      '',
      {
        gclid: 'g'.repeat(300),
        oppref: 'o'.repeat(500),
      },
    ],
  ])('%s', (_, query, referrer, expected) => {
    expect(visit(query, referrer)).toEqual({
      landing: '/login',
      primer_toque_at: NOW.toISOString(),
      ...expected,
    });
  });

  test('record ids leave the landing path, and an unreadable address is no visit', () => {
    const address = 'https://x.test/doc/6F1C2A34-9b1e-4c55-8a77-0123456789ab/ver';
    expect(captureFirstTouch(address, '', NOW)?.landing).toBe('/doc/:id/ver');
    expect(captureFirstTouch('not an address', '', NOW)).toBeNull();
  });
});

test('the first source stays, a campaign beats a referrer, anything beats nothing', () => {
  const bare = visit();
  const referred = visit('', 'https://blog.example/');
  const clicked = visit('?gclid=1');
  const spring = visit('?utm_source=mail&utm_campaign=spring');
  const kept: (AcquisitionRecord | null)[] = [];
  for (const fresh of [bare, referred, bare, clicked, spring, referred]) {
    kept.push(mergeFirstTouch(kept.at(-1) ?? null, fresh));
  }
  expect(kept).toEqual([bare, referred, referred, clicked, clicked, clicked]);
  expect([null, bare, referred, clicked, spring].map((record) => sourceLabel(record))).toEqual([
    'web',
    'web',
    'ref-blog.example',
    'google_ads',
    'mail-spring',
  ]);
});

test('embedded browsers are told apart and offer the page to Chrome as the same visitor', () => {
  expect(detectInAppBrowser('Mozilla/5.0 (iPhone) Instagram 300.1')).toBe('instagram');
  expect(detectInAppBrowser('Mozilla/5.0 (Linux; Android 14; Pixel; wv) Chrome/120')).toBe('otro');
  expect(detectInAppBrowser('Mozilla/5.0 (X11; Linux x86_64) Chrome/120')).toBeNull();
  expect(chromeIntentUrl('https://x.test/login?a=1', '_ga=GA1.1.123.456')).toBe(
    'intent://x.test/login?a=1&qv_cid=123.456#Intent;scheme=https;package=com.android.chrome;end',
  );
});

test.each([
  ['_ga=GA1.1.123.456; _fbp=fb.1.99.77', { ga_client_id: '123.456', fbp: 'fb.1.99.77' }],
  ['_ga=GA1.123.456; _fbp=fb.x', {}],
  ['_ga_ABCDEF1234=GS1.1.1700000000.3.1', { ga_session_id: '1700000000' }],
  ['_ga_ABCDEF1234=GS2.1.s1700000001$o3$g1', { ga_session_id: '1700000001' }],
  ['_ga_OTHER=GS1.1.1700000000.3.1; _ga=%E0%A4%A', {}],
])('ids in "%s"', (cookies, expected) => {
  expect(analyticsIdsFromCookies(cookies)).toEqual(expected);
});
