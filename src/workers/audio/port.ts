import type { ProcessorReport } from '../../capture/audio/messages';

/** The page may be gone: the sound goes on. */
export function report(port: MessagePort, message: ProcessorReport): void {
  try {
    port.postMessage(message);
  } catch {}
}
