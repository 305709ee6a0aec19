import type { MeetingFields } from '../../backend/calls/recaps';
import { sessionGeneration, storedAccessToken } from '../../backend/tokens';
import { traducir } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import { createDiarizacion, DETECTS_SPEAKERS } from '../speakers/diarizacion';
import { crearEstadoDeIdioma } from '../transcript/language';
import { createPatience, persist, type Say } from '../transcript/patience';
import { createWindowQueue } from '../transcript/queue';
import { createTranscript } from '../transcript/transcript';
import { detectarVoz } from '../transcript/voiceActivity';
import { createListener, zeroedStats } from '../transcript/windowWords';
import { ownVoice } from '../voice/ownVoice';
import { nombreDeReunionPorDefecto } from './defaultName';
import { createRecapPlace } from './recapPlace';
import { createRecapWriter } from './recapWriter';
import type { RecordingSettings } from './types';

interface RunOptions {
  /** Where the recap is created. */
  workspaceId: string;
  windowMs: number;
  read(): RecordingSettings;
  say: Say;
  onCreated(recap: Meeting): void;
  onText(transcript: string): void;
  onWorking(isWorking: boolean): void;
  onSpeech(): void;
}

/** One recording, from its first window to its last word: what was heard, and the recap that it becomes. */
export function createRun({ workspaceId, windowMs, read, say, ...on }: RunOptions) {
  const { parentDocumentId, eventId, translateTo } = read();
  const generation = sessionGeneration();
  const stats = zeroedStats();
  const idioma = crearEstadoDeIdioma(translateTo);
  const transcript = createTranscript(on.onText);
  const place = createRecapPlace({ workspaceId, parentDocumentId });
  const patience = createPatience(say);
  const speakers = DETECTS_SPEAKERS
    ? createDiarizacion({ workspaceId: () => place.workspaceId, token: storedAccessToken })
    : null;
  ownVoice.prepareVoiceFingerprint();
  let startedAt: number | null = null;
  let endedAt: number | null = null;

  /** From the clock: timers are late in tabs that nobody looks at. */
  const seconds = () => (startedAt === null ? 0 : ((endedAt ?? Date.now()) - startedAt) / 1000);
  const name = () =>
    read().title.trim() || nombreDeReunionPorDefecto(new Date(startedAt ?? Date.now()));
  const duration = () => Math.round(seconds() / 60) || null;

  const writer = createRecapWriter({
    workspaceId,
    first: {
      ...{ parent_document_id: parentDocumentId, date: new Date().toISOString(), name: name() },
      ...(eventId === null ? {} : { event_id: eventId }),
      ...{ transcription: '', summary: '', notes: '', user_notes: '', duration_minutes: null },
    },
    now: (): MeetingFields => ({
      transcription: transcript.text,
      name: name(),
      duration_minutes: duration(),
      ...(idioma.paraElRecap ? { language: idioma.paraElRecap } : {}),
    }),
    onCreated: on.onCreated,
  });

  /** A failure is made up for by the next save. */
  const autosave = () => {
    if (isOver()) return;
    writer.save().catch((error) => console.warn('Auto-save error:', error));
  };

  const queue = createWindowQueue({
    windowMs,
    say,
    onWorking: on.onWorking,
    transcribe: createListener({
      ...{ transcript, idioma, stats, detectarVoz, voice: ownVoice, speakers },
      workspaceId: () => place.workspaceId,
      token: storedAccessToken,
      onLanguage: autosave,
      onSpeech: on.onSpeech,
      onWords: autosave,
    }),
    onDropped(reason) {
      if (reason !== 'full') return;
      say(traducir('Hace mucho que no hay respuesta: se perdió una parte del audio más viejo.'));
    },
  });

  /** Somebody else signed in, or nobody is: nothing goes on in the name of the person who recorded. */
  function isOver(): boolean {
    if (generation === sessionGeneration()) return false;
    queue.close();
    return true;
  }

  return {
    ...{ transcript, idioma, stats, queue, writer, seconds, autosave },
    begin(): void {
      startedAt = Date.now();
    },
    end(): void {
      endedAt = Date.now();
    },
    moveToOpenWorkspace: () => place.moveTo(writer.id, () => read().workspaceId),
    enqueueWindow(blob: Blob, offset: number): void {
      if (isOver()) return;
      speakers?.feedDiarWindow(blob, offset);
      queue.enqueueWindow(blob, offset);
    },
    /** Resolves when every word is stored in the recap, and fails where that can't be. */
    async finish(): Promise<number | null> {
      await queue.waitForQueue();
      if (isOver()) return null;
      transcript.relabelOwnVoice(ownVoice.calibrateOwnVoice);
      await persist(() => (isOver() ? Promise.resolve() : writer.save()), patience);
      await place.moveTo(writer.id, () => read().workspaceId);
      if (isOver() || writer.id === null) return null;
      await speakers?.cerrarDiarizacion(writer.id, transcript.text);
      return writer.id;
    },
    hurry(): void {
      patience.hurry();
      void queue.drainTranscriptionQueue();
    },
  };
}

export type Run = ReturnType<typeof createRun>;
