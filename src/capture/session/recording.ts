import { sendWindowEvent } from '../../backend/windowEvents';
import { escribirFecha, traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import { createSignal } from '../../platform/signal';
import { askForSummary } from '../../recaps/summary';
import { isEmptyContent } from '../../records/isEmptyContent';
import { avisar } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { finishUnseen } from '../kept/unseen';
import { startWindowRecorder, type WindowRecorder } from '../transcript/windowRecorder';
import { ownVoice } from '../voice/ownVoice';
import { watchConnection } from './connection';
import { guardPage } from './guardPage';
import { keepAwake } from './keepAwake';
import { reportAudio } from './report';
import { createRun, type Run } from './run';
import { type Capture, CaptureRefused, hasHostPermission, hostAudio, openCapture } from './sources';
import {
  NOTHING_RECORDED,
  type RecordingEvents,
  type RecordingSettings,
  type RecordingState,
} from './types';

export const SOLO_LECTURA = traducir('Acá solo podés leer: para grabar, abrí otro workspace.');

const AUTOSAVE_MS = 20_000;
const ASLEEP_MS = 90_000;
const MAX_SEGUNDOS = 4 * 60 * 60;
/** So long somebody who has stopped waits for the last words. After that they come by themselves. */
const LONGEST_WAIT_MS = 30_000;

interface Running {
  run: Run;
  capture: Capture;
  windows: WindowRecorder;
  unwatch(): void;
}

/**
 * Records one meeting after the other. It is no part of the screen: what was begun is brought to its end
 * whoever looks, also where the recorder was closed meanwhile.
 */
export function createRecording(read: () => RecordingSettings, events: () => RecordingEvents) {
  let state = NOTHING_RECORDED;
  let running: Running | null = null;
  let run: Run | null = null;
  /** Asked for before there was something to stop. */
  let stopsSoon = false;
  let lastSpeech = 0;
  let unguard: (() => void) | null = null;
  const changed = createSignal();

  function set(change: Partial<RecordingState>): void {
    state = { ...state, ...change };
    changed.tell();
  }

  /** Until everything is stored, leaving the page asks first. */
  function enter(fase: RecordingState['fase'], change: Partial<RecordingState> = {}): void {
    if (fase !== 'idle') unguard ??= guardPage();
    else unguard?.();
    if (fase === 'idle') unguard = null;
    set({ ...change, fase });
  }

  let clearing: ReturnType<typeof setTimeout> | undefined;
  function say(message: string, clearMs?: number): void {
    clearTimeout(clearing);
    set({ message: message || null });
    if (message && clearMs) clearing = setTimeout(() => set({ message: null }), clearMs);
  }

  async function startRecording(): Promise<void> {
    if (state.fase !== 'idle') return;
    clearTimeout(clearing);
    enter('starting', NOTHING_RECORDED);
    stopsSoon = false;
    const hasBegun = await begin().catch((error) => {
      const message = messageOf(error);
      if (message && !isNo(error)) say(message);
      return false;
    });
    if (!hasBegun) {
      run?.leave();
      run = null;
      enter('idle', { meetingId: null });
      return events().onAtencion();
    }
    enter('recording');
    events().onRecordingChange(true);
    if (stopsSoon) await stopRecording();
  }

  /** Answers whether something is being recorded now. */
  async function begin(): Promise<boolean> {
    run = null;
    const { source, workspaceId, canWrite, screenComprehension: wantsScreen } = read();
    if (!workspaceId) return false;
    // Whoever only reads would talk for an hour, and nothing could be stored.
    if (!canWrite) throw new CaptureRefused(SOLO_LECTURA);
    if (hostAudio() && !(await hasHostPermission(source, say))) return false;
    const own = createRun({
      workspaceId,
      read,
      say,
      onCreated(recap) {
        // The person may have said no to the microphone meanwhile.
        if (run !== own) return;
        set({ meetingId: recap.id });
        events().onMeetingCreated(recap);
      },
      onText: (transcript) => set({ transcript }),
      onWorking: (partialTranscribing) => set({ partialTranscribing }),
      onSpeech: () => {
        lastSpeech = Date.now();
      },
      async onShutOut() {
        await events().onShutOut();
        // The screen learns of it first.
        await new Promise((resolve) => setTimeout(resolve));
      },
    });
    run = own;
    // Nobody's first words wait for the recap. One that can't be created is created with the next save.
    own.writer.open().catch((error) => console.error('Meeting pre-create error:', error));

    const stop = () => void stopRecording();
    const stopWith = (message: string) => {
      say(message);
      stop();
    };
    const capture = await openCapture({
      source,
      wantsScreen,
      say,
      onScreenEnded: stop,
      onAlarm: (alarm) => set({ alarm }),
      onLost: () =>
        stopWith(traducir('La fuente de audio se desconectó. Finalizando y guardando el recap…')),
    });
    own.begin();
    lastSpeech = Date.now();
    const windows = startWindowRecorder({
      windowMs: capture.windowMs,
      inEachPause: capture.graph?.enCadaPausa ?? null,
      sound: capture.sound,
      clock: own.seconds,
      onWindow: own.enqueueWindow,
      onLost: stopWith,
    });
    running = { run: own, capture, windows, unwatch: watch(own, stopWith) };
    set({ analysers: capture.analysers, screen: capture.screen });
    mute(read().isMicMuted);
    return true;
  }

  function watch(own: Run, stopWith: (message: string) => void): () => void {
    let ticked = Date.now();
    const tick = setInterval(() => {
      const passed = Date.now() - ticked;
      ticked += passed;
      // While the computer slept, nobody could be heard.
      if (passed > ASLEEP_MS) {
        lastSpeech += passed;
        tellAsleep(ticked - passed, ticked);
      }
      if (state.fase !== 'recording') return;
      const duration = Math.floor(own.seconds());
      set({ duration });
      if (duration < MAX_SEGUNDOS) return;
      stopWith(traducir('La grabación se detuvo sola: llegó al máximo de 4 horas.'));
    }, 1000);
    const autosave = setInterval(own.autosave, AUTOSAVE_MS);
    const disconnect = watchConnection((isOffline) => {
      set({ isOffline });
      if (isOffline) return;
      say('');
      own.hurry();
      own.autosave();
    });
    const letSleep = keepAwake();
    return () => {
      letSleep();
      clearInterval(tick);
      clearInterval(autosave);
      disconnect();
    };
  }

  async function stopRecording(): Promise<void> {
    stopsSoon = state.fase === 'starting';
    if (state.fase !== 'recording' || !running) return;
    const { run: own, capture, windows, unwatch } = running;
    running = null;
    own.end();
    const duration = Math.floor(own.seconds());
    enter('processing', { duration, screen: null, alarm: null });
    events().onRecordingChange(false);
    await windows.stop();
    reportAudio(own.stats, own.idioma, capture.graph?.medicion() ?? null);
    set({ analysers: {} });
    // The host may take its time: the words needn't wait for it.
    void capture.close();

    const finishing = own.finish();
    const isComplete = await isOverSoon(finishing, own);
    unwatch();
    if (isComplete) await showEnd(own, duration, finishing);
    else await goOnUnseen(own, duration, finishing);
  }

  async function showEnd(own: Run, duration: number, finishing: Promise<number | null>) {
    const { text } = own.transcript;
    let savedMeetingId: number | null = null;
    try {
      savedMeetingId = await finishing;
    } catch (error) {
      console.error('[rec]', error);
      const way = traducir('No se pudo guardar el recap: copiá la transcripción antes de cerrar.');
      say(`${way} ${textoDeError(error, '')}`.trim());
    }
    enter('idle', { savedMeetingId, isUnsaved: savedMeetingId === null && text !== '' });
    if (savedMeetingId === null) return events().onAtencion();
    if (text) {
      askForSummary(savedMeetingId, read().summary);
      if (ownVoice.debeOfrecerMiVoz()) sendWindowEvent('qv:oferta-mi-voz');
    } else {
      const said = isEmptyContent(read().notes)
        ? traducir('No se escuchó a nadie en la grabación.')
        : traducir('No se escuchó a nadie en la grabación. Tus notas quedaron en el recap.');
      avisar(said, { tipo: 'info' });
    }
    await events().onSave({ transcript: text, duration, meetingId: savedMeetingId });
  }

  /** The person gets on with their day, also with the next recording. */
  async function goOnUnseen(own: Run, duration: number, work: Promise<number | null>) {
    const { id, writer } = own;
    void finishUnseen({ id, recapId: writer.id, name: own.name(), summary: read().summary, work });
    own.goOnUnseen();
    enter('idle');
    const { text: transcript } = own.transcript;
    await events().onSave({ transcript, duration, meetingId: own.writer.id });
  }

  function mute(isMuted: boolean): void {
    running?.capture.mute(isMuted);
  }

  return {
    startRecording,
    stopRecording,
    mute,
    say,
    get state() {
      return state;
    },
    getState: () => state,
    subscribe: changed.listen,
    /** The person has written something. */
    keepNotes: () => run?.keepNotes(),
    /** The recap follows the user to another workspace. */
    moveToOpenWorkspace: () => running?.run.moveToOpenWorkspace(),
    /** Minutes for which nobody has spoken. */
    silentMinutes: () => Math.floor((Date.now() - lastSpeech) / 60_000),
    /** A screen marker, or whatever else belongs to a second of the transcript. */
    appendTranscriptLine: (text: string, second: number) =>
      run?.transcript.appendTranscriptLine(text, second) ?? '',
    seconds: () => run?.seconds() ?? 0,
  };
}

function tellAsleep(from: number, until: number): void {
  const [desde, hasta] = [from, until].map((moment) =>
    escribirFecha(moment, { hour: '2-digit', minute: '2-digit' }),
  );
  const message = traducir(
    'De {{desde}} a {{hasta}} la computadora estuvo dormida: lo que se dijo en ese rato no se grabó.',
    { desde: desde ?? '', hasta: hasta ?? '' },
  );
  avisar(message, { tipo: 'info', duracion: 60_000 });
}

/** Answers false where the last words take long and no page need wait for them. */
async function isOverSoon(finishing: Promise<unknown>, own: Run): Promise<boolean> {
  const ending = finishing.then(
    () => true,
    () => true,
  );
  for (;;) {
    const late = new Promise<boolean>((resolve) => setTimeout(resolve, LONGEST_WAIT_MS, false));
    if (await Promise.race([ending, late])) return true;
    if (own.isSafe) return false;
  }
}

export type Recording = ReturnType<typeof createRecording>;

const isNo = (error: unknown) =>
  error instanceof DOMException && /^(NotAllowed|Abort)Error$/.test(error.name);
