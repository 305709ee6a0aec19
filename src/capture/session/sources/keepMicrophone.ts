import { tryMicrophone } from './microphone';
import type { Holdings } from './types';

/** So long somebody has to plug in another one, where nothing else is heard. */
const LONGEST_DEAF_MS = 15_000;

interface KeepingOptions {
  /** Where it is heard. Without a place, it is recorded as it is. */
  input: AudioNode | undefined;
  /** Whether something else is heard meanwhile. */
  hasOther(): boolean;
  /** It is gone, and there is no other one yet. */
  onDeaf(): void;
  onReplaced(label: string): void;
  /** None came. */
  onLost(): void;
}

/** A headset runs empty, a plug comes out, a right is taken back: another microphone takes its place. */
export function keepMicrophone(held: Holdings, first: MediaStream | null, of: KeepingOptions) {
  let stream = first;
  let isMuted = false;
  let isOver = false;
  held.add(() => {
    isOver = true;
  });

  function take(next: MediaStream): void {
    stream = next;
    for (const track of next.getAudioTracks()) {
      track.enabled = !isMuted;
      track.addEventListener('ended', () => void replace(), { once: true });
    }
  }

  async function replace(): Promise<void> {
    const until = Date.now() + LONGEST_DEAF_MS;
    while (!isOver) {
      const next = await tryMicrophone(held);
      // The recording may have ended while the browser was asked.
      if (isOver) return next ? stop(next) : undefined;
      if (next) {
        take(next);
        if (of.input) connect(next, of.input);
        return of.onReplaced(next.getAudioTracks()[0]?.label ?? '');
      }
      of.onDeaf();
      const isNew = await anotherDevice(of.hasOther() ? null : until - Date.now());
      if (!isNew && !isOver) return of.onLost();
    }
  }

  if (first) take(first);
  return {
    get stream() {
      return stream;
    },
    mute(now: boolean): void {
      isMuted = now;
      for (const track of stream?.getAudioTracks() ?? []) track.enabled = !now;
    },
  };
}

export function connect(stream: MediaStream, input: AudioNode): void {
  (input.context as AudioContext).createMediaStreamSource(stream).connect(input);
}

function stop(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}

/** Answers false where none came in that time. */
function anotherDevice(limitMs: number | null): Promise<boolean> {
  const { mediaDevices } = navigator;
  return new Promise((resolve) => {
    const done = (isNew: boolean) => {
      mediaDevices.removeEventListener('devicechange', onChange);
      clearTimeout(timer);
      resolve(isNew);
    };
    const onChange = () => done(true);
    const timer = limitMs === null ? undefined : setTimeout(done, limitMs, false);
    mediaDevices.addEventListener('devicechange', onChange);
  });
}
