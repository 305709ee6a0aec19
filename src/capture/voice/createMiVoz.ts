import { type Idioma, idiomaActual, traducir } from '../../i18n';
import { createSignal } from '../../platform/signal';
import type { VoiceFingerprint } from '../../records/voice';
import { ensureEmbeddingModel, hayModeloDeHuella } from './embedding';
import {
  buildEnrollmentVector,
  type EnrollmentRecorder,
  esFraseCorta,
  FrasesPorRepetir,
  openEnrollmentRecorder,
} from './enrolment';
import {
  deleteVoiceFingerprint,
  getVoiceFingerprints,
  loadVoiceFingerprints,
  saveVoiceFingerprint,
} from './fingerprint';
import { ENROLLMENT_SENTENCES } from './sentences';

const LONGEST_SENTENCE_MS = 20_000;

export interface EstadoDeMiVoz {
  cargando: boolean;
  /** Without the model that tells voices apart none can be enrolled. */
  hayModelo: boolean;
  huellas: readonly VoiceFingerprint[];
  idioma: Idioma;
  paso: 'inicio' | 'leyendo' | 'calculando' | 'hecho';
  /** Place of the sentence to read. */
  frase: number;
  grabando: boolean;
  analizador: AnalyserNode | null;
  error: string | null;
  /** The voice is known, and on its way to the server: nobody need wait for that. */
  guardando: boolean;
  borrando: boolean;
}

/** Enrols a voice, sentence by sentence. */
export function createMiVoz(getToken: () => Promise<string | null> | string | null) {
  let state: EstadoDeMiVoz = {
    cargando: true,
    hayModelo: true,
    huellas: [],
    idioma: idiomaActual(),
    paso: 'inicio',

    frase: 0,
    grabando: false,
    analizador: null,
    error: null,
    guardando: false,
    borrando: false,
  };
  const changed = createSignal();
  /** What was begun before the last one ended must change nothing any more. */
  let attempt = 0;
  let recorder: EnrollmentRecorder | null = null;
  let sentences: (Float32Array | undefined)[] = [];
  let isEnding = false;
  let autoStop: ReturnType<typeof setTimeout> | undefined;

  function set(change: Partial<EstadoDeMiVoz>): void {
    state = { ...state, ...change };
    changed.tell();
  }

  function closeRecorder(): void {
    attempt += 1;
    clearTimeout(autoStop);
    recorder?.cerrar();
    recorder = null;
    isEnding = false;
    set({ grabando: false, analizador: null });
  }

  function giveUp(error: string | null): void {
    closeRecorder();
    sentences = [];
    set({ paso: 'inicio', error });
  }

  const notSaved = () => traducir('No se pudo guardar tu voz. Probá de nuevo en un rato.');

  async function empezar(): Promise<void> {
    if (state.paso !== 'inicio') return;
    closeRecorder();
    const own = attempt;
    sentences = [];
    set({ error: null, frase: 0 });
    try {
      const opened = await openEnrollmentRecorder();
      if (own !== attempt) return opened.cerrar();
      recorder = opened;
      set({ paso: 'leyendo', analizador: opened.analizador });
    } catch (error) {
      console.warn('[mi voz] no se pudo abrir el micrófono:', error);
      if (own !== attempt) return;
      return giveUp(
        traducir(
          'No se pudo abrir el micrófono. Revisá el permiso en la configuración del sistema.',
        ),
      );
    }
    // Nobody should read five sentences for nothing.
    const isReady = await ensureEmbeddingModel();
    if (!isReady && own === attempt) giveUp(notSaved());
  }

  function alternar(): void {
    if (!recorder || isEnding || state.paso !== 'leyendo') return;
    if (state.grabando) return void endSentence(recorder);
    const current = recorder;
    current.empezar();
    set({ error: null, grabando: true });
    autoStop = setTimeout(() => void endSentence(current), LONGEST_SENTENCE_MS);
  }

  async function endSentence(from: EnrollmentRecorder): Promise<void> {
    const own = attempt;
    clearTimeout(autoStop);
    isEnding = true;
    set({ grabando: false });
    const samples = await from.terminar().catch((error) => {
      console.warn('[mi voz] no se pudo leer la frase:', error);
      return null;
    });
    if (own !== attempt) return;
    isEnding = false;
    if (!samples || esFraseCorta(samples)) return set({ error: tooShort() });
    sentences[state.frase] = samples;
    const all = ENROLLMENT_SENTENCES[state.idioma];
    const next = all.findIndex((_, place) => !sentences[place]);
    if (next < 0) return compute();
    set({ error: null, frase: next });
  }

  async function compute(): Promise<void> {
    let own = attempt;
    const { idioma } = state;
    set({ paso: 'calculando', error: null });
    try {
      const { vector } = await buildEnrollmentVector(sentences);
      if (own !== attempt) return;
      closeRecorder();
      own = attempt;
      set({ guardando: true });
      const frases = sentences.length;
      await saveVoiceFingerprint({ vector, idioma, frases }, await getToken());
      if (own !== attempt) return;
      set({ huellas: getVoiceFingerprints(), paso: 'hecho' });
    } catch (error) {
      if (own !== attempt) return;
      if (error instanceof FrasesPorRepetir) return repeat(error);
      console.warn('[mi voz] no se pudo registrar:', error);
      giveUp(notSaved());
    } finally {
      set({ guardando: false });
    }
  }

  function repeat({ motivo, frases: [frase = 0] }: FrasesPorRepetir): void {
    sentences[frase] = undefined;
    const error = motivo === 'frase muy corta' ? tooShort() : unlikeTheOthers();
    set({ paso: 'leyendo', frase, error });
  }

  return {
    getState: () => state,
    subscribe: changed.listen,
    /** Answers the function that lets go of everything. */
    open(): () => void {
      const load = async () => loadVoiceFingerprints(await getToken());
      void Promise.all([load().catch(() => {}), hayModeloDeHuella()]).then(([, hayModelo]) =>
        set({ huellas: getVoiceFingerprints(), hayModelo, cargando: false }),
      );
      return closeRecorder;
    },
    setIdioma(idioma: Idioma): void {
      if (state.paso === 'inicio' || state.paso === 'hecho') set({ idioma });
    },
    empezar,
    alternar,
    cancelar: () => giveUp(null),
    async borrar(): Promise<void> {
      set({ borrando: true, error: null });
      try {
        await deleteVoiceFingerprint(await getToken());
        set({ huellas: [], paso: 'inicio' });
      } catch (error) {
        console.warn('[mi voz] no se pudo borrar:', error);
        set({ error: traducir('No se pudo borrar tu voz. Probá de nuevo en un rato.') });
      } finally {
        set({ borrando: false });
      }
    },
    volver: () => set({ paso: 'inicio' }),
    recargar: () => set({ huellas: getVoiceFingerprints() }),
  };
}

const tooShort = () => traducir('Esa frase quedó muy corta. Leela de nuevo, completa.');
const unlikeTheOthers = () =>
  traducir(
    'Esa frase no se parece a las demás: puede que haya hablado alguien más o que hubiera ruido. Leela de nuevo.',
  );
