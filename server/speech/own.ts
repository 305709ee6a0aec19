import type { SpeechState } from '../../src/records/speech';
import { ProcessEnded } from '../ownProcess';
import { Refusal, refuse } from '../refusal';
import type { Settings } from '../settings';
import { download, isOfDisk, sizeOf, WrongFile } from './download';
import { BrokenModel, createEngine, type EngineReply } from './engine';
import { type Model, modelOf } from './models';
import type { Speech, SpeechWindow } from './speech';

/** More windows than this at once, and the last one would wait for minutes. */
const MOST_WAITING = 8;

/** The server's own ears: an engine in a process of its own, with a model that is fetched when it is first needed. */
export function ownSpeech(
  settings: Pick<Settings, 'speechModel' | 'speechThreads' | 'dataDir'>,
): Speech {
  const model = modelOf(settings);
  const engine = createEngine(model.file, settings.speechThreads);
  const fetching = fetchingOf(model);
  let waiting = 0;
  /** As of the last window: the next one tries again, as somebody may have replaced the file. */
  let isBroken = false;

  async function readiness(): Promise<SpeechState> {
    const reason = (await engine.works()) ? null : NO_ENGINE;
    return reason ? { state: 'impossible', reason } : fetching.state();
  }

  async function state(): Promise<SpeechState> {
    const now = await readiness();
    const isSo = isBroken && now.state === 'ready';
    return isSo ? { state: 'impossible', reason: BROKEN_MODEL } : now;
  }

  async function transcribe(window: SpeechWindow) {
    if (waiting >= MOST_WAITING) {
      refuse(429, 'La transcripción está saturada (429): el servidor no da abasto.');
    }
    waiting += 1;
    try {
      await requireReady();
      const reply = await ask(window);
      isBroken = false;
      if ('transcript' in reply) return reply.transcript;
      if ('failed' in reply) console.error('[speech]', reply.failed);
      return refuse(415, 'El servidor no pudo leer ese audio.');
    } catch (error) {
      if (!(error instanceof BrokenModel)) throw error;
      isBroken = true;
      return refuse(501, BROKEN_MODEL);
    } finally {
      waiting -= 1;
    }
  }

  /** While the model may still come, whoever records keeps the window and sends it again. */
  async function requireReady(): Promise<void> {
    const now = await readiness();
    if (now.state === 'ready') return;
    if (now.state === 'impossible' && !(await prepare())) throw new Refusal(501, now.reason);
    await prepare();
    const percent = now.state === 'downloading' ? now.percent : 0;
    const reason = fetching.trouble();
    const fields = reason ? { percent, reason } : { percent };
    refuse(503, 'El modelo de voz todavía se está descargando.', 'modelo_en_camino', fields);
  }

  const prepare = async () => (await engine.works()) && fetching.start();

  /** A piece that ends the engine gets a second chance, and then isn't tried any more. */
  async function ask(window: SpeechWindow, isSecond = false): Promise<EngineReply> {
    const { audio, language = 'auto', translate, prompt = '', words } = window;
    const sound = new Uint8Array(await audio.arrayBuffer());
    const name = `window.${/mp4|m4a|aac/.test(audio.type) ? 'mp4' : 'wav'}`;
    try {
      return await engine.transcribe(
        { audio: sound, name, language, translate, prompt, words },
        window.signal,
      );
    } catch (error) {
      if (!(error instanceof ProcessEnded)) throw error;
      console.error('[speech]', error.message);
      return isSecond ? { unreadable: true } : ask(window, true);
    }
  }

  return {
    state,
    prepare: () => void prepare(),
    transcribe,
    async stop() {
      fetching.stop();
      engine.stop();
    },
  };
}

const NO_ENGINE =
  'En esta máquina no funciona el motor de transcripción: poné un servicio en SPEECH_URL.';
const BROKEN_MODEL = 'El modelo de voz está dañado: hay que reponer su archivo.';
const NO_FILE = 'No existe el archivo que nombra SPEECH_MODEL.';
const NO_ROOM = 'No hay dónde guardar el modelo de voz: falta lugar en el disco.';
const WRONG_MODEL = 'El modelo de voz que se descargó no es el que corresponde.';
const NO_DOWNLOAD = 'No se pudo descargar el modelo de voz: revisá la conexión del servidor.';

/** The model's way into its place. */
function fetchingOf({ file, source }: Model) {
  const abort = new AbortController();
  let percent = 0;
  let isRunning = false;
  let trouble: string | null = null;

  async function fetchModel(wanted: NonNullable<Model['source']>): Promise<void> {
    isRunning = true;
    try {
      if ((await sizeOf(file)) > 0) return;
      await download(
        { ...wanted, file },
        {
          signal: abort.signal,
          onProgress(done, total) {
            trouble = null;
            percent = Math.floor((100 * done) / total) || 0;
          },
        },
      );
    } catch (error) {
      if (abort.signal.aborted) return;
      console.error('[speech] model:', error);
      trouble = error instanceof WrongFile ? WRONG_MODEL : isOfDisk(error) ? NO_ROOM : NO_DOWNLOAD;
    } finally {
      isRunning = false;
    }
  }

  return {
    /** Answers whether there is something to fetch. After a failure it tries again. */
    start(): boolean {
      if (source && !isRunning) void fetchModel(source);
      return source !== null;
    },
    stop: () => abort.abort(),
    /** Why the last attempt failed, until the next one gets anywhere. */
    trouble: () => trouble,
    async state(): Promise<SpeechState> {
      if ((await sizeOf(file)) > 0) return { state: 'ready' };
      if (!source) return { state: 'impossible', reason: NO_FILE };
      if (isRunning) return { state: 'downloading', percent };
      return trouble ? { state: 'impossible', reason: trouble } : { state: 'missing' };
    },
  };
}
