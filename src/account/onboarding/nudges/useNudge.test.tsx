// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { setRecordingActive } from '../../../platform/recordingGuard';
import { fire, render } from '../../../ui/testing';
import type { NudgeContext } from './nudges';
import { useNudge } from './useNudge';

const CONTEXT: NudgeContext = { activeTab: 'canvas', hasRecaps: null, openType: null };

let now: ReturnType<typeof useNudge>;
function Host(context: Partial<NudgeContext>) {
  now = useNudge(() => ({ ...CONTEXT, ...context }));
  return null;
}

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  return () => vi.useRealTimers();
});

/** Second by second: what is shown decides what comes next. */
function pass(seconds: number) {
  for (let each = 0; each < seconds; each++) act(() => vi.advanceTimersByTime(1_000));
}

it('comes after a minute and goes by itself, but not while somebody reads it', () => {
  render(<Host />);
  pass(59);
  expect(now.nudge).toBeNull();
  pass(1);
  expect(now.nudge?.id).toBe('feat-atlas');
  pass(11);
  act(now.hold);
  pass(60);
  expect(now.isLeaving).toBe(false);
  act(now.release);
  pass(4);
  expect(now.isLeaving).toBe(true);
  pass(1);
  expect(now.nudge).toBeNull();
});

it('gives way to a recording and to dialogs', () => {
  render(<Host />);
  const dialog = document.body.appendChild(document.createElement('div'));
  dialog.className = 'fixed inset-0';
  dialog.style.zIndex = '9999';
  pass(80);
  expect(now.nudge).toBeNull();
  dialog.remove();
  pass(20);
  expect(now.nudge).not.toBeNull();
  act(() => setRecordingActive(true));
  expect(now.isLeaving).toBe(true);
  pass(300);
  expect(now.nudge).toBeNull();
  act(() => setRecordingActive(false));
});

it('invites to a first recording only who has stopped moving', () => {
  render(<Host hasRecaps={false} />);
  pass(30);
  fire(window, new MouseEvent('mousemove'));
  pass(30);
  expect(now.nudge?.id).toBe('feat-atlas');
  pass(20);
  expect(now.nudge?.id).toBe('recap-onboarding');
});
