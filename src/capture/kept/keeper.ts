import { lockOfRecording } from '../../platform/recordingGuard';
import {
  forgetRecording,
  forgetWindows,
  type KeptRecording,
  keepRecording,
  keepWindow,
} from './soundDatabase';

/**
 * Keeps the sound of a recording on the device until its words are in the recap, in case that this page doesn't
 * get so far. Where the browser refuses, the recording goes on without it.
 */
export function createKeeper(id: string, describe: () => Omit<KeptRecording, 'id' | 'keptAt'>) {
  const now = () => ({ ...describe(), id, keptAt: Date.now() });
  /** Windows that lie in the memory of this page alone, by the second at which they begin. */
  const unsafe = new Set<number>();
  let isRefused = false;
  const refused = (error: unknown) => {
    if (!isRefused) console.warn('[rec] el audio no queda en el equipo:', error);
    isRefused = true;
  };

  let release = () => {};
  const work = new Promise<void>((resolve) => {
    release = resolve;
  });
  navigator.locks?.request(lockOfRecording(id), () => work).catch(() => {});

  return {
    /** What is known of the recording has changed. */
    describe(): void {
      keepRecording(now()).catch(refused);
    },
    keep(sound: Blob, offset: number): void {
      unsafe.add(offset);
      keepWindow(now(), { offset, sound }).then(() => unsafe.delete(offset), refused);
    },
    /** The recap has the words up to this second. */
    free(until: number): void {
      for (const offset of unsafe) if (offset <= until) unsafe.delete(offset);
      forgetWindows(now(), until).catch(refused);
    },
    /** Whether the page may go without anything being lost. */
    get isSafe(): boolean {
      return unsafe.size === 0;
    },
    /** Nothing of the recording is left to do. */
    finish(): void {
      // Nobody waits for a browser that tidies up.
      void forgetRecording(id).catch(refused).then(release);
    },
    /** This page gives up: another one may go on. */
    leave: () => release(),
  };
}
