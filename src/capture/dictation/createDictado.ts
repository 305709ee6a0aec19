import type { Token } from '../../backend/calls/speech';
import { traducir } from '../../i18n';
import { isRecordingActive, onRecordingActiveChange } from '../../platform/recordingGuard';
import { createSignal } from '../../platform/signal';
import { textoDeError } from '../../ui/textoDeError';
import { microphoneRefused } from '../session/sources/microphone';
import { prepararDeteccionDeVoz } from '../transcript/voiceActivity';
import { type EnrollmentRecorder, openEnrollmentRecorder } from '../voice/enrolment';
import { wordsOf } from './words';

const LONGEST_MS = 60_000;

export interface EstadoDeDictado {
  /** Until the microphone is open, nothing that is said would be heard. */
  paso: 'quieto' | 'abriendo' | 'escuchando' | 'transcribiendo';
  analizador: AnalyserNode | null;
  /** What the person has to know: why nothing is heard, or what their words wait for. */
  aviso: string | null;
  /** Nobody spoke. */
  nada: boolean;
  /** What was said is still here, and can be sent once more. */
  puedeReintentar: boolean;
}

const QUIETO: EstadoDeDictado = {
  paso: 'quieto',
  analizador: null,
  aviso: null,
  nada: false,
  puedeReintentar: false,
};

interface DictadoOptions {
  workspaceId: string;
  getToken: () => Token;
  onWords: (words: string) => void;
}

/** Hears a few sentences at a time, and hands over their words. */
export function createDictado({ workspaceId, getToken, onWords }: DictadoOptions) {
  let state = QUIETO;
  const changed = createSignal();
  /** Once there is a newer one, or none is wanted any more, it is aborted and changes nothing. */
  let attempt = new AbortController();
  let recorder: EnrollmentRecorder | null = null;
  let autoStop: ReturnType<typeof setTimeout> | undefined;
  let said: Promise<Float32Array | null> | null = null;

  function set(change: Partial<EstadoDeDictado>): void {
    state = { ...state, ...change };
    changed.tell();
  }

  function begin(paso: EstadoDeDictado['paso']): AbortSignal {
    attempt.abort();
    attempt = new AbortController();
    clearTimeout(autoStop);
    recorder?.cerrar();
    recorder = null;
    set({ ...QUIETO, paso });
    return attempt.signal;
  }

  function cancelar(why: Partial<EstadoDeDictado> = {}): void {
    begin('quieto');
    set(why);
  }

  async function escuchar(): Promise<void> {
    if (isRecordingActive()) return cancelar({ aviso: traducir('Hay una grabación en curso') });
    const signal = begin('abriendo');
    try {
      const opened = await openEnrollmentRecorder();
      if (signal.aborted) return opened.cerrar();
      recorder = opened;
      opened.empezar();
      autoStop = setTimeout(terminar, LONGEST_MS);
      set({ paso: 'escuchando', analizador: opened.analizador });
    } catch (error) {
      if (!signal.aborted) cancelar({ aviso: microphoneRefused(error).message });
    }
  }

  function terminar(): void {
    if (state.paso === 'escuchando' && recorder) {
      said = recorder.terminar();
      void transcribir();
    } else if (state.paso === 'abriendo') {
      // The person didn't wait for the microphone.
      cancelar();
    }
  }

  async function transcribir(): Promise<void> {
    const signal = begin('transcribiendo');
    const onWaiting = (percent: number) =>
      set({
        aviso: traducir(
          'El modelo de voz se está descargando ({{percent}} %). Apenas llegue, acá van a estar tus palabras.',
          { percent },
        ),
      });
    try {
      const samples = await said;
      const words =
        samples && (await wordsOf(samples, { workspaceId, getToken, signal, onWaiting }));
      if (signal.aborted) return;
      cancelar({ nada: !words });
      if (words) onWords(words);
    } catch (error) {
      if (signal.aborted) return;
      console.warn('[dictado]', error);
      const aviso = textoDeError(error, traducir('No se pudo pasar a texto lo que dijiste.'));
      cancelar({ aviso, puedeReintentar: true });
    }
  }

  return {
    getState: () => state,
    subscribe: changed.listen,
    /** Answers the function that lets go of everything. */
    open(): () => void {
      const forgetVoices = prepararDeteccionDeVoz();
      // There is one microphone: what was said until then becomes words all the same.
      const stopWatching = onRecordingActiveChange((isActive) => isActive && terminar());
      return () => {
        forgetVoices();
        stopWatching();
        cancelar();
      };
    },
    escuchar: () => void escuchar(),
    terminar,
    /** Nobody waits for the words any more. */
    olvidar: () => cancelar(),
    reintentar: () => void transcribir(),
  };
}
