import { readJson, removeKey, writeJson } from '../../platform/storage';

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
}

interface ServerPreferences {
  /** These have changed here. */
  cambio: (...keys: string[]) => void;
  /** Reads what the server has. Returns the function that ends it, and sends what is left. */
  empezar: () => () => void;
}

/** Changes come in bursts. */
const REST_MS = 1200;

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
}: Options): ServerPreferences {
  let reading: Promise<void> | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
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

  async function send(): Promise<void> {
    clearTimeout(timer);
    try {
      await read();
      const keys = unsent();
      if (keys.length === 0) return;
      const before = new Map(changes);
      const values = leer();
      await enviar(Object.fromEntries(keys.map((key) => [key, values[key]])));
      remember(unsent().filter((key) => changes.get(key) !== before.get(key)));
    } catch (error) {
      // Still marked: it goes with the next change, or when the screen is opened again.
      console.warn('[preferencias]', error);
    }
  }

  return {
    cambio(...keys) {
      for (const key of keys) changes.set(key, (changes.get(key) ?? 0) + 1);
      remember([...new Set([...unsent(), ...keys])]);
      clearTimeout(timer);
      timer = setTimeout(() => void send(), REST_MS);
    },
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
