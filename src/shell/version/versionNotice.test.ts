// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { VersionNotice } from './versionNotice';

const MINUTE = 60_000;
const LAST = 'qv:aviso-version-ultimo';
let notice: VersionNotice;

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 });
  localStorage.clear();
  notice = new VersionNotice(() => undefined);
});
afterEach(() => {
  notice.stop();
  vi.useRealTimers();
});

const wait = (minutes: number) => vi.advanceTimersByTime(minutes * MINUTE);
const lastShownAgo = (minutes: number) =>
  localStorage.setItem(LAST, String(Date.now() - minutes * MINUTE));

describe('a new version', () => {
  it('shows at once on a device that has seen no notice for an hour', () => {
    lastShownAgo(60);
    notice.newVersionSeen();
    expect(notice.due).toBe(true);
    expect(localStorage.getItem(LAST)).toBe(String(Date.now()));
  });

  it('waits for the rest of the hour after an earlier notice', () => {
    lastShownAgo(20);
    notice.newVersionSeen();
    wait(39);
    notice.newVersionSeen();
    expect(notice.due).toBe(false);
    wait(1);
    expect(notice.due).toBe(true);
  });

  it('shows at once to early accounts, also when that is known late', () => {
    lastShownAgo(20);
    notice.newVersionSeen();
    notice.setEarly(true);
    expect(notice.due).toBe(true);
  });
});

it.each([
  ['ordinary accounts', false, 60],
  ['early accounts', true, 10],
])('comes back to %s some time after it was hidden', (_who, early, pause) => {
  notice.setEarly(early);
  notice.newVersionSeen();
  notice.hide();
  notice.setEarly(early);
  wait(pause - 1);
  expect(notice.due).toBe(false);
  wait(1);
  expect(notice.due).toBe(true);
  expect(localStorage.getItem(LAST)).toBe(String(Date.now()));
});
