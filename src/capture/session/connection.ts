import { traducir } from '../../i18n';
import type { Say } from '../transcript/patience';

const LONGEST_OFFLINE_MS = 120_000;
const ASLEEP_MS = 15_000;

interface ConnectionOptions {
  say: Say;
  onOnline(): void;
  /** For too long. */
  onLost(message: string): void;
}

/** A recording goes on for a while without the network. Answers the function that stops watching. */
export function watchConnection({ say, onOnline, onLost }: ConnectionOptions): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => {
    const since = Date.now();
    timer = setTimeout(() => {
      // A computer that wakes up needs a moment to find its network: its sleep doesn't count.
      if (Date.now() - since > LONGEST_OFFLINE_MS + ASLEEP_MS) return wait();
      onLost(traducir('Sin conexión durante 2 minutos. Finalizando y guardando el recap…'));
    }, LONGEST_OFFLINE_MS);
  };
  const offline = () => {
    clearTimeout(timer);
    say(traducir('Sin conexión — la grabación continúa durante hasta 2 minutos…'));
    wait();
  };
  const online = () => {
    clearTimeout(timer);
    say('');
    onOnline();
  };
  window.addEventListener('offline', offline);
  window.addEventListener('online', online);
  return () => {
    clearTimeout(timer);
    window.removeEventListener('offline', offline);
    window.removeEventListener('online', online);
  };
}
