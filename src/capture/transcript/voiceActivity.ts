import type { VoiceAnswer, VoiceQuestion } from './voiceWorker';

interface Activity {
  voz: boolean;
  msDeVoz: number;
}

const LONGEST_MS = 10_000;
const AGAIN_MS = 15_000;

let worker: Worker | null = null;
let openedAt = 0;
let isReady = false;
let questions = 0;
const users = new Set<object>();
const waiting = new Map<number, (activity: Activity) => void>();

/**
 * Begins to load what hears voices. Until it is there, every window counts as one with speech. It stays as long
 * as somebody hasn't called the function that this answers.
 */
export function prepararDeteccionDeVoz(): () => void {
  const user = {};
  users.add(user);
  worker ??= open();
  return () => {
    users.delete(user);
    if (users.size === 0) close();
  };
}

function open(): Worker {
  openedAt = Date.now();
  const opened = new Worker(new URL('./voiceWorker.ts', import.meta.url), { type: 'module' });
  opened.onmessage = ({ data: { id, ...activity } }: MessageEvent<VoiceAnswer>) => {
    isReady = true;
    if (id !== null) waiting.get(id)?.(activity);
  };
  opened.onerror = (event) => {
    console.warn('[rec] detección de voz:', event.message);
    close();
  };
  return opened;
}

function close(): void {
  worker?.terminate();
  worker = null;
  isReady = false;
}

/** Whether somebody speaks in a window at 16 kHz. When in doubt, somebody does. */
export async function detectarVoz(samples: Float32Array): Promise<Activity> {
  // The server may have been away when the last one wanted its model.
  if (!worker && users.size > 0 && Date.now() - openedAt > AGAIN_MS) worker = open();
  const asked = worker;
  const inDoubt = { voz: true, msDeVoz: 0 };
  if (!asked || !isReady) return inDoubt;
  const id = ++questions;
  const activity = await new Promise<Activity>((resolve) => {
    const timer = setTimeout(() => resolve(inDoubt), LONGEST_MS);
    waiting.set(id, (heard) => {
      clearTimeout(timer);
      resolve(heard);
    });
    asked.postMessage({ id, samples } satisfies VoiceQuestion);
  });
  waiting.delete(id);
  return activity;
}
