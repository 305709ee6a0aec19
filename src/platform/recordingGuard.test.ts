// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

let guard: typeof import('./recordingGuard');

beforeEach(async () => {
  vi.resetModules();
  guard = await import('./recordingGuard');
});
afterEach(() => {
  window.quorvanelleDesktop = undefined;
});

it('is released when every recorder has counted out, and never goes below none', () => {
  guard.setRecordingActive(false);
  guard.setRecordingActive(true);
  guard.setRecordingActive(true);
  guard.setRecordingActive(false);
  expect(guard.isRecordingActive()).toBe(true);
  guard.setRecordingActive(false);
  expect(guard.isRecordingActive()).toBe(false);
});

it('tells every listener of every change, also after one that fails', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  guard.onRecordingActiveChange(() => {
    throw new Error('broken');
  });
  const heard: boolean[] = [];
  const stop = guard.onRecordingActiveChange((active) => heard.push(active));
  for (const active of [false, true, true, false]) guard.setRecordingActive(active);
  stop();
  guard.setRecordingActive(false);
  expect(heard).toEqual([false, true, true, true]);
});

it('asks before leaving a recording, in the desktop host only when the host says so', () => {
  expect(guard.shouldConfirmLeave()).toBe(false);
  guard.setRecordingActive(true);
  expect(guard.shouldConfirmLeave()).toBe(true);
  window.quorvanelleDesktop = { isDesktop: true };
  expect(guard.shouldConfirmLeave()).toBe(false);
  window.quorvanelleDesktop = { isDesktop: true, preguntaAntesDeCortarGrabacion: true };
  expect(guard.shouldConfirmLeave()).toBe(true);
  guard.skipLeaveConfirm();
  expect(guard.shouldConfirmLeave()).toBe(false);
});
