import type { CaptureGraph, SourceName } from '../../audio';

export type AudioSource = 'mic' | 'system';

/** What is being captured, and how to let go of it. */
export interface Capture {
  /** What is to be recorded now; null while nothing can be heard. */
  sound(): MediaStream | null;
  graph: CaptureGraph | null;
  analysers: Partial<Record<SourceName, AnalyserNode>>;
  /** The microphone alone. */
  mute(isMuted: boolean): void;
  /** A shared screen that is to be looked at. */
  screen: { stream: MediaStream; video: HTMLVideoElement } | null;
  windowMs: number;
  /** Releases everything. Never fails. */
  close(): Promise<void>;
}

export interface CaptureOptions {
  source: AudioSource;
  /** Whether a shared screen is looked at, too. */
  wantsScreen: boolean;
  /** One sentence for the person. */
  say(message: string, clearMs?: number): void;
  /** What people have to know as long as it holds; null when all is well again. */
  onAlarm(message: string | null): void;
  /** The shared screen is gone. */
  onScreenEnded(): void;
  /** There is nothing left to hear. */
  onLost(): void;
}

/** Nothing can be recorded. Without a message the person knows already: they said no. */
export class CaptureRefused extends Error {
  override readonly name = 'CaptureRefused';
}

/** What was opened so far. Whoever gives up releases it all, the last one first. */
export class Holdings {
  private readonly releases: (() => unknown)[] = [];

  add(release: () => unknown): void {
    this.releases.push(release);
  }

  stream(stream: MediaStream): MediaStream {
    this.add(() => {
      for (const track of stream.getTracks()) track.stop();
    });
    return stream;
  }

  release = async (): Promise<void> => {
    for (const release of this.releases.splice(0).reverse()) {
      try {
        await release();
      } catch (error) {
        console.warn('[rec] al soltar la captura:', error);
      }
    }
  };
}
