// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import { guardarRedireccionPostLogin, tomarRedireccionPostLogin } from './postAuthRedirect';

const DAY = 86_400_000;
const KEY = 'postAuthRedirect';

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

it('gives the path once, within a day', () => {
  guardarRedireccionPostLogin('/devices?x=1', 1000);
  expect(tomarRedireccionPostLogin(1000 + DAY - 1)).toBe('/devices?x=1');
  expect(tomarRedireccionPostLogin(1000)).toBeNull();

  guardarRedireccionPostLogin('/devices', 1000);
  expect(tomarRedireccionPostLogin(1000 + DAY)).toBeNull();
  expect(localStorage.getItem(KEY)).toBeNull();
});

it('falls back to the path of this tab', () => {
  sessionStorage.setItem(KEY, '/workspace?tab=docs');
  expect(tomarRedireccionPostLogin()).toBe('/workspace?tab=docs');
  expect(sessionStorage.getItem(KEY)).toBeNull();
});

it('never leads off the site', () => {
  guardarRedireccionPostLogin('//other.site');
  expect(localStorage.getItem(KEY)).toBeNull();
  localStorage.setItem(KEY, JSON.stringify({ to: '//other.site', at: Date.now() }));
  expect(tomarRedireccionPostLogin()).toBeNull();
});
