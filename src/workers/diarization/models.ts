import { EMBEDDING, SEGMENTATION } from '../../capture/speakers/models';
import { messageOf } from '../../platform/messageOf';
import { download } from './download';
import { logDiar } from './log';
import { type Model, openModel } from './runtime';
import { loadStep, type Say } from './steps';

/** The first one that loads is used. */
const EMBEDDINGS = [EMBEDDING];
const [CONFIG, PREPARATION, WEIGHTS] = [
  'config.json',
  'preprocessor_config.json',
  'onnx/model.onnx',
] as const;
const RATE = 16_000;
const LONGEST_CHECK_MS = 8000;

export interface Models {
  segmentation: Model;
  embedding: Model;
}

/** The models under an address. What has been loaded stays, also where the rest fails. */
export function createModels(base: string, say: Say) {
  const loaded: Partial<Models> = {};

  async function checkFiles(): Promise<void> {
    const [config, prep, onnx] = await Promise.all(
      [CONFIG, PREPARATION, WEIGHTS].map((file) => isThere(`${base}${SEGMENTATION}/${file}`)),
    );
    if (config && prep && onnx) return;
    throw new Error(
      `No se pueden leer los modelos desde ${base} (config:${config} prep:${prep} onnx:${onnx}). ¿El deploy incluye /models/?`,
    );
  }

  /** What a model expects of the samples. */
  async function checkPreparation(id: string, label: string): Promise<void> {
    const bytes = await download(`${base}${id}/${PREPARATION}`, PREPARATION, label, say);
    const { sampling_rate: rate = RATE } = JSON.parse(new TextDecoder().decode(bytes));
    if (rate !== RATE) throw new Error(`el modelo espera ${rate} Hz`);
  }

  const open = async (id: string, label: string) =>
    openModel(await download(`${base}${id}/${WEIGHTS}`, WEIGHTS, label, say));

  async function openEmbedding(): Promise<Model> {
    for (const id of EMBEDDINGS) {
      const name = id.slice(id.indexOf('/') + 1);
      try {
        await loadStep(say, `Procesador de embedding (${name})`, () =>
          checkPreparation(id, 'Embedding (proc)'),
        );
        return await loadStep(say, `Modelo de embedding (${name})`, () => open(id, 'Embedding'));
      } catch (error) {
        logDiar(name, messageOf(error).slice(0, 120));
      }
    }
    throw new Error('Ningún modelo de embedding disponible');
  }

  return {
    async ensureModels(): Promise<void> {
      if (loaded.segmentation && loaded.embedding) return;
      await checkFiles();
      if (!loaded.segmentation) {
        await loadStep(say, 'Procesador de segmentación', () =>
          checkPreparation(SEGMENTATION, 'Segmentación (proc)'),
        );
        loaded.segmentation = await loadStep(say, 'Modelo de segmentación', () =>
          open(SEGMENTATION, 'Segmentación'),
        );
      }
      loaded.embedding ??= await openEmbedding();
      say('load', 'Modelos listos');
    },
    /** Those that `ensureModels` has brought. */
    get models(): Models {
      const { segmentation, embedding } = loaded;
      if (!segmentation || !embedding) throw new Error('Los modelos no están cargados');
      return { segmentation, embedding };
    },
  };
}

async function isThere(address: string): Promise<boolean> {
  const signal = AbortSignal.timeout(LONGEST_CHECK_MS);
  try {
    const response = await fetch(address, { cache: 'no-store', signal });
    // The file itself comes later.
    void response.body?.cancel().catch(() => {});
    return response.ok;
  } catch {
    return false;
  }
}
