// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { landingIsDark, openInAppLink } from './IPhoneLanding';

beforeEach(() => localStorage.clear());

test.each<[Record<string, string>, boolean]>([
  [{}, false],
  [{ workspace_theme_dark: 'true' }, true],
  [{ workspace_theme_dark: '{' }, false],
  [{ mobile_theme_pref: 'light', workspace_theme_dark: 'true' }, false],
  [{ workspace_theme_mode: 'dark' }, true],
  [{ mobile_theme_pref: '', workspace_theme_mode: 'auto' }, true],
])('%j is dark: %s, on a device that prefers dark', (stored, dark) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
  expect(landingIsDark()).toBe(dark);
});

test.each([
  ['/workspace', '?tab=docs&doc=7', 'quorvanelle://workspace?tab=docs&doc=7'],
  ['/workspace', '', null],
  ['/login', '?tab=docs', null],
])('%s%s opens %s', (pathname, search, link) => {
  expect(openInAppLink({ pathname, search })).toBe(link);
});
