import { loadModule } from 'hunspell-asm';
import { accentedForm, type Dictionaries, isRight, suggestion } from './judge';
import type { SpellWorkerMessage, ToSpellWorker } from './messages';

let dictionaries: Dictionaries | null = null;

const answer = (message: SpellWorkerMessage) => self.postMessage(message);

self.addEventListener('message', async ({ data }: MessageEvent<ToSpellWorker>) => {
  if (data.tipo === 'cargar') {
    try {
      dictionaries = await load(data.urls);
      answer({ tipo: 'listo' });
    } catch (error) {
      answer({ tipo: 'error', error: error instanceof Error ? error.message : String(error) });
    }
    return;
  }
  const known = dictionaries;
  if (!known) return answer({ n: data.n, malas: [] });
  const malas =
    data.tipo === 'revisar'
      ? data.palabras
          .filter((word) => !isRight(word, known))
          .map((palabra) => ({ palabra, bien: accentedForm(palabra, known) }))
      : data.palabras.map((palabra) => ({ palabra, bien: suggestion(palabra, known) }));
  answer({ n: data.n, malas });
});

async function load(urls: Extract<ToSpellWorker, { tipo: 'cargar' }>['urls']) {
  const [factory, ...files] = await Promise.all([
    loadModule(),
    ...[urls.esAff, urls.esDic, urls.enAff, urls.enDic].map(read),
  ]);
  const [esAff = '', esDic = '', enAff = '', enDic = ''] = files.map((file) =>
    factory.mountBuffer(file),
  );
  return { es: factory.create(esAff, esDic), en: factory.create(enAff, enDic) };
}

async function read(url: string): Promise<Uint8Array> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  return new Uint8Array(await response.arrayBuffer());
}
