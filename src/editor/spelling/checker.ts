import { whenReachable } from '../../ui/whenReachable';
import type { FromSpellWorker, Mala, ToSpellWorker } from './messages';

/** A word that was checked: null where it is right. */
type Judged = {
  bien: string | null;
  /** The dictionary was asked what it offers. */
  isAsked: boolean;
} | null;

/** For the whole page, as the words stand in the texts. */
const words = new Map<string, Judged>();

type Asker = (tipo: 'revisar' | 'sugerir', palabras: string[]) => Promise<Mala[]>;
let starting: Promise<Asker> | null = null;

/** Started by the first check of the page. Where it fails though the server answers, it isn't tried again. */
const asker = () => {
  starting ??= whenReachable(start, () => true).catch((error: Error) => {
    console.warn('[ortografía] sin diccionario:', error.message);
    throw error;
  });
  return starting;
};

async function start(): Promise<Asker> {
  const worker = new Worker(new URL('./ortografiaWorker.ts', import.meta.url), { type: 'module' });
  const waiting = new Map<number, (malas: Mala[]) => void>();
  let asked = 0;
  try {
    await new Promise<void>((resolve, reject) => {
      worker.addEventListener('error', ({ message }) => reject(new Error(message)));
      worker.addEventListener('message', ({ data }: MessageEvent<FromSpellWorker>) => {
        if (data.tipo === 'listo') return resolve();
        if (data.tipo === 'error') return reject(new Error(data.error));
        waiting.get(data.n)?.(data.malas);
        waiting.delete(data.n);
      });
      worker.postMessage({ tipo: 'cargar', urls: addresses() } satisfies ToSpellWorker);
    });
  } catch (error) {
    worker.terminate();
    throw error;
  }
  return (tipo, palabras) =>
    new Promise((resolve) => {
      asked += 1;
      waiting.set(asked, resolve);
      worker.postMessage({ tipo, n: asked, palabras } satisfies ToSpellWorker);
    });
}

function addresses() {
  const file = (name: string) => new URL(`dicts/${name}`, document.baseURI).href;
  return {
    esAff: file('es.aff'),
    esDic: file('es.dic'),
    enAff: file('en.aff'),
    enDic: file('en.dic'),
  };
}

/** Which of the words are wrong. Each is looked up once a page. */
export async function checkWords(asked: readonly string[]): Promise<Mala[]> {
  const unknown = [...new Set(asked)].filter((word) => !words.has(word));
  if (unknown.length > 0) {
    const malas = await (await asker())('revisar', unknown);
    for (const word of unknown) words.set(word, null);
    for (const { palabra, bien } of malas) words.set(palabra, { bien, isAsked: bien !== null });
  }
  return asked.flatMap((palabra) => {
    const judged = words.get(palabra);
    return judged ? { palabra, bien: judged.bien } : [];
  });
}

/** Also asks the dictionary for those wrong words that lack no mere accent. */
export async function suggestFor(wrong: readonly string[]): Promise<Mala[]> {
  const open = [...new Set(wrong)].filter((word) => words.get(word)?.isAsked === false);
  if (open.length > 0) {
    const offered = await (await asker())('sugerir', open);
    for (const { palabra, bien } of offered) words.set(palabra, { bien, isAsked: true });
  }
  return wrong.map((palabra) => ({ palabra, bien: words.get(palabra)?.bien ?? null }));
}

/** Nobody found anything wrong with the word. */
export const acceptWord = (word: string) => words.set(word, null);
