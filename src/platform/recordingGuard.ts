import { desktopBridge } from './desktopBridge';
import { isDesktopApp } from './detect';
import { createSignal } from './signal';

type Listener = (active: boolean) => void;

// A count, so that one of two overlapping recorders can't release the guard for both.
let running = 0;
let leaveWithoutAsking = false;
const listeners = new Set<Listener>();

/** Each recorder counts itself in once with true, and out once with false. */
export function setRecordingActive(active: boolean): void {
  running = Math.max(0, running + (active ? 1 : -1));
  for (const listener of [...listeners]) {
    try {
      listener(isRecordingActive());
    } catch (error) {
      console.warn('[grabación] un oyente falló', error);
    }
  }
}

export function isRecordingActive(): boolean {
  return running > 0;
}

export function onRecordingActiveChange(listener: Listener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

interface Unfinished {
  /** Null as long as there is none. */
  recapId: number | null;
  /** What its words are waiting for, where that is known. */
  reason: string;
}

const unfinished = new Map<string, Unfinished>();
const unfinishedChanged = createSignal();

/** A recording has stopped, and its last words are still to come. Its sound waits on this device. */
export function setUnfinished(recording: string, now: Unfinished | null): void {
  if (now) unfinished.set(recording, now);
  else unfinished.delete(recording);
  unfinishedChanged.tell();
}

/** Why a recap has no words yet, or null where none are to come. */
export function reasonOfWaiting(recapId: unknown): string | null {
  const waiting = [...unfinished.values()].find((each) => String(each.recapId) === String(recapId));
  return waiting?.reason ?? null;
}

export const onUnfinishedChange = unfinishedChanged.listen;

/** Held by the page that turns a recording into words. It is free again when that page is gone. */
export const lockOfRecording = (id: string) => `qv-recording-${id}`;

/**
 * Signing out takes the sound of the person's recordings from the device, with the words in it: also of those that
 * other tabs record.
 */
export async function wouldLoseWords(): Promise<boolean> {
  if (isRecordingActive() || unfinished.size > 0) return true;
  const locks = await navigator.locks?.query().catch(() => null);
  return Boolean(locks?.held?.some(({ name }) => name?.startsWith(lockOfRecording(''))));
}

/** Whether closing or leaving the page now should ask first. */
export function shouldConfirmLeave(): boolean {
  if (!isRecordingActive() || leaveWithoutAsking) return false;
  if (isDesktopApp()) return desktopBridge()?.preguntaAntesDeCortarGrabacion === true;
  return true;
}

/** Called just before the application itself reloads, so that its own reload isn't held up. */
export function skipLeaveConfirm(): void {
  leaveWithoutAsking = true;
}

/** For a reload or restart that was announced with `skipLeaveConfirm` and then didn't happen. */
export function restoreLeaveConfirm(): void {
  leaveWithoutAsking = false;
}
