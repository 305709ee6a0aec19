// @vitest-environment jsdom
import { expect, test } from 'vitest';
import {
  desktopMagicLinkUrl,
  desktopSessionUrl,
  isDesktopHandoff,
  parseDesktopAuthCallback,
} from './desktopApp';

const pair = { access_token: 'a+b/c=', refresh_token: 'r&s' };

test.each([
  ['a session', desktopSessionUrl(pair), pair],
  ['a session in the query', desktopSessionUrl(pair).replace('#', '?'), pair],
  [
    'a session without a refresh token',
    desktopSessionUrl({ access_token: 'a' }),
    { access_token: 'a', refresh_token: '' },
  ],
  [
    'a mailed link',
    desktopMagicLinkUrl({ token_hash: 'h', type: 'signup' }),
    { token_hash: 'h', type: 'signup' },
  ],
  [
    'a mailed link without a type',
    'quorvanelle://auth/callback?token_hash=h',
    { token_hash: 'h', type: 'magiclink' },
  ],
  ['a code', 'quorvanelle://auth/callback?code=c', { code: 'c' }],
  ['nothing', 'quorvanelle://auth/callback', null],
  ['another path', 'quorvanelle://auth/other?code=c', null],
  ['another host', 'quorvanelle://workspace/callback?code=c', null],
  ['another scheme', 'https://auth/callback?code=c', null],
  ['no address', 'code=c', null],
])('a link with %s', (_case, link, read) => {
  expect(parseDesktopAuthCallback(link)).toEqual(read);
});

test('only a browser page hands a sign-in over to the desktop app', () => {
  expect(isDesktopHandoff('?code=c&app=escritorio')).toBe(true);
  expect(isDesktopHandoff('?app=otra')).toBe(false);
  window.quorvanelleDesktop = { isDesktop: true, openOAuth() {} };
  expect(isDesktopHandoff('?app=escritorio')).toBe(false);
});
