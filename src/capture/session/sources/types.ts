import type { CaptureGraph, SourceName } from '../../audio';

export type AudioSource = 'mic' | 'system';

/** What is being captured, and how to let go of it. */
export interface Capture {
  /** What is recorded. */
  stream: MediaStream;
  graph: CaptureGraph | null;
  analysers: Partial<Record<SourceName, AnalyserNode>>;
  /** The microphone alone, to mute it. */
  mic: MediaStream | null;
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
  /** The shared screen is gone. */
  onScreenEnded(): void;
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
