import { messageOf } from '../../platform/messageOf';
import { normalizarVector } from '../../records/voice';
import { BANDS, filterBank } from '../model/filterBank';
import { type InferenceSession, openModel, Tensor } from '../model/runtime';

/** What a page asks for. Everything large is handed over, not copied. */
export type HuellaQuestion =
  { tipo: 'cargar'; modelo: ArrayBuffer } | { tipo: 'vector'; id: number; muestras: Float32Array };

/** An error without an id is about the model itself. */
export type HuellaAnswer =
  | { tipo: 'listo' }
  | { tipo: 'respuesta'; id: number; vector: number[] }
  | { tipo: 'error'; id?: number; motivo: string };

export type HuellaWorkerMessage = HuellaQuestion | HuellaAnswer;

const answer = (message: HuellaAnswer) => self.postMessage(message);

let model: InferenceSession | null = null;
let last: Promise<unknown> = Promise.resolve();

self.onmessage = ({ data }: MessageEvent<HuellaQuestion>) => {
  const work = async () =>
    data.tipo === 'cargar' ? await load(data.modelo) : await embed(data.id, data.muestras);
  // The model does one thing at a time.
  last = last.then(work).catch((error) => {
    const about = data.tipo === 'vector' ? { id: data.id } : {};
    answer({ tipo: 'error', ...about, motivo: messageOf(error) });
  });
};

async function load(bytes: ArrayBuffer): Promise<void> {
  model = await openModel(bytes);
  answer({ tipo: 'listo' });
}

async function embed(id: number, samples: Float32Array): Promise<void> {
  if (!model) throw new Error('el modelo de huella no está cargado');
  const { values, frames } = filterBank(samples);
  const [input = ''] = model.inputNames;
  const [output = ''] = model.outputNames;
  const heard = await model.run({ [input]: new Tensor('float32', values, [1, frames, BANDS]) });
  const vector = normalizarVector(Array.from(heard[output]?.data as Float32Array));
  answer({ tipo: 'respuesta', id, vector });
}
