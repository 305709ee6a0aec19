import { readJson, removeKey, writeJson } from '../platform/storage';
import { isRefusal } from './caller';
import { sessionGeneration } from './tokens';

type Values = Record<string, unknown>;

interface Options {
  /** Where it is remembered what the server hasn't got yet. */
  marca: string;
  traer: () => Promise<Values>;
  enviar: (values: Values) => Promise<unknown>;
  /** What this device has now. */
  leer: () => Values;
  /** Takes over what the server has; of `propias` this device has something newer. */
  recibir: (values: Values, propias: readonly string[]) => void;
  /** How long it waits for the next change before it sends. */
  reposo?: number;
}

interface ServerPreferences {
  /** These have changed here. */
  cambio: (...keys: string[]) => void;
  /** Sends them without waiting for more. Tells whether the server has everything now. */
  enviarYa: () => Promise<boolean>;
  /** Reads what the server has. Returns the function that ends it, and sends what is left. */
  empezar: () => () => void;
}

/** Changes come in bursts. */
const REST_MS = 1200;

/** After the first failure; then ever more, up to a minute. */
const RETRY_MS = 3000;
const LONGEST_MS = 60_000;

/**
 * Keeps how somebody looks at something in step with the server. Only what was changed here is sent,
 * and never before the server's own has been read: a device that knows nothing yet must not empty it.
 */
export function serverPreferences({
  marca,
  traer,
  enviar,
  leer,
  recibir,
  reposo = REST_MS,
}: Options): ServerPreferences {
  let reading: Promise<void> | null = null;
  let sending = Promise.resolve(true);
  let timer: ReturnType<typeof setTimeout> | undefined;
  let retryIn = RETRY_MS;
  const session = sessionGeneration();
  /** How often each was changed, to see whether it was while it was being sent. */
  const changes = new Map<string, number>();

  const unsent = (): string[] => {
    const stored = readJson(marca);
    return Array.isArray(stored) ? stored.map(String) : [];
  };
  const remember = (keys: readonly string[]) =>
    keys.length > 0 ? writeJson(marca, keys) : removeKey(marca);

  function read(): Promise<void> {
    reading ??= traer().then((values) => recibir(values, unsent()));
    reading.catch(() => {
      reading = null;
    });
    return reading;
  }

  /** One after the other, so that an older state never arrives last. */
  function send(): Promise<boolean> {
    clearTimeout(timer);
    sending = sending.then(sendUnsent);
    return sending;
  }

  async function sendUnsent(): Promise<boolean> {
    try {
      await read();
      const keys = unsent();
      if (keys.length > 0) {
        const before = new Map(changes);
        const values = leer();
        await enviar(Object.fromEntries(keys.map((key) => [key, values[key]])));
        remember(unsent().filter((key) => changes.get(key) !== before.get(key)));
      }
      retryIn = RETRY_MS;
      return true;
    } catch (error) {
      console.warn('[preferencias]', error);
      // Still marked: what was refused goes with the next change, or when the screen is opened again.
      if (isRefusal(error) || session !== sessionGeneration()) return false;
      clearTimeout(timer);
      timer = setTimeout(() => void send(), retryIn);
      retryIn = Math.min(retryIn * 2, LONGEST_MS);
      return false;
    }
  }

  return {
    cambio(...keys) {
      for (const key of keys) changes.set(key, (changes.get(key) ?? 0) + 1);
      remember([...new Set([...unsent(), ...keys])]);
      clearTimeout(timer);
      timer = setTimeout(() => void send(), reposo);
    },
    enviarYa: send,
    empezar() {
      const onHide = () => void send();
      window.addEventListener('pagehide', onHide);
      void send();
      return () => {
        window.removeEventListener('pagehide', onHide);
        void send();
      };
    },
  };
}
