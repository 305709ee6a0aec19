// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';

const preferences = new Map<string, string>();
const authenticate = vi.fn();

vi.hoisted(() => {
  window.quorvanelleShell = { platform: 'ios', plugins: {} };
});
Object.assign(window.quorvanelleShell?.plugins ?? {}, {
  Preferences: {
    get: async ({ key }: { key: string }) => ({ value: preferences.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => preferences.set(key, value),
    remove: async ({ key }: { key: string }) => preferences.delete(key),
  },
  BiometricAuth: { authenticate },
});

const { setAppLockEnabled, shouldLockForUser } = await import('./appLock');

beforeEach(() => {
  preferences.clear();
  authenticate.mockReset();
});

it('locks for the person who turned it on, and for nobody else', async () => {
  expect(await setAppLockEnabled(true, 'ana')).toBe(true);
  expect(await shouldLockForUser('ana')).toBe(true);
  expect(await shouldLockForUser('eva')).toBe(false);
  await setAppLockEnabled(false, 'ana');
  expect(await shouldLockForUser('ana')).toBe(false);
  expect(preferences.has('qv.appLock.user')).toBe(false);
});

it('stays as it was when the person is not recognised', async () => {
  authenticate.mockRejectedValue(new Error('cancelled'));
  expect(await setAppLockEnabled(true, 'ana')).toBe(false);
  expect(preferences.size).toBe(0);
});

it('belongs to the first person it is asked about when it has no owner', async () => {
  await setAppLockEnabled(true);
  expect(await shouldLockForUser('ana')).toBe(true);
  expect(await shouldLockForUser('eva')).toBe(false);
});
