import { saysGone } from '../../backend/caller';
import type { MeetingFields } from '../../backend/calls/recaps';
import { sessionGeneration, storedAccessToken, storedUser } from '../../backend/tokens';
import { newUuid } from '../../platform/uuid';
import { isEmptyContent } from '../../records/isEmptyContent';
import type { Meeting } from '../../records/meeting';
import { createKeeper } from '../kept/keeper';
import { tellWaiting } from '../kept/unseen';
import { createDiarizacion } from '../speakers/diarizacion';
import { detectsSpeakers } from '../speakers/models';
import { crearEstadoDeIdioma } from '../transcript/language';
import { createPatience, persist, type Say } from '../transcript/patience';
import { createWindowQueue, type RecordingWindow } from '../transcript/queue';
import { createTranscript } from '../transcript/transcript';
import { detectarVoz, prepararDeteccionDeVoz } from '../transcript/voiceActivity';
import { createListener, type Heard, zeroedStats } from '../transcript/windowWords';
import { ownVoice } from '../voice/ownVoice';
import { nombreDeReunionPorDefecto } from './defaultName';
import { saveNotes } from './notes';
import { createRecapPlace } from './recapPlace';
import { createRecapWriter } from './recapWriter';
import type { RecordingSettings } from './types';

interface RunOptions {
  /** Where the recap is created. */
  workspaceId: string;
  read(): RecordingSettings;
  say: Say;
  onCreated(recap: Meeting): void;
  onText(transcript: string): void;
  onWorking(isWorking: boolean): void;
  onSpeech(): void;
  /** The person may no longer write where the recap is. Resolves once it is known where they may. */
  onShutOut(): Promise<void>;
}

/** One recording, from its first window to its last word: what was heard, and the recap that it becomes. */
export function createRun({ workspaceId, read, say: show, ...on }: RunOptions) {
  const id = newUuid();
  let isSeen = true;
  /** What was said last, which may be why there are no words yet. */
  let reason = '';
  const say: Say = (message, clearMs) => {
    reason = message;
    if (isSeen) show(message, clearMs);
    else tellWaiting(id, writer.id, message);
  };
  const { parentDocumentId, eventId, translateTo } = read();
  const generation = sessionGeneration();
  const stats = zeroedStats();
  const idioma = crearEstadoDeIdioma(translateTo);
  const transcript = createTranscript(on.onText);
  const place = createRecapPlace({ workspaceId, parentDocumentId });
  const patience = createPatience(say);
  const speakers =
    detectsSpeakers() && !idioma.traduce
      ? createDiarizacion({ workspaceId: () => place.workspaceId, token: storedAccessToken })
      : null;
  ownVoice.prepareVoiceFingerprint();
  const stopDetecting = prepararDeteccionDeVoz();
  const userId = storedUser()?.id ?? '';
  let startedAt: number | null = null;
  let endedAt: number | null = null;
  /** The second at which the last window begins that became words. */
  let heardUntil = -1;
  let savedText = '';

  /** From the clock: timers are late in tabs that nobody looks at. */
  const seconds = () => (startedAt === null ? 0 : ((endedAt ?? Date.now()) - startedAt) / 1000);
  const name = () =>
    read().title.trim() || nombreDeReunionPorDefecto(new Date(startedAt ?? Date.now()));
  const duration = () => Math.round(seconds() / 60) || null;

  const first: MeetingFields = {
    parent_document_id: parentDocumentId,
    date: new Date().toISOString(),
    name: name(),
    ...(eventId === null ? {} : { event_id: eventId }),
    transcription: '',
    summary: '',
    notes: '',
    user_notes: '',
    duration_minutes: null,
  };
  const writer = createRecapWriter({
    first,
    workspaceId: () => place.workspaceId,
    now: (): MeetingFields => ({
      transcription: transcript.text,
      heard_until: heardUntil,
      name: name(),
      duration_minutes: duration(),
      ...(idioma.paraElRecap ? { language: idioma.paraElRecap } : {}),
    }),
    onCreated(recap) {
      // A later page mustn't add the words again that this one is about to save there.
      if (transcript.text) keeper.describe();
      keepNotes();
      on.onCreated(recap);
    },
    onSaved({ transcription = '', heard_until = -1 }) {
      savedText = transcription;
      if (!isOver()) keeper.free(heard_until);
    },
    onGone() {
      // Whoever deletes it later doesn't want it back.
      if (endedAt !== null || isOver()) return false;
      follow();
      return true;
    },
  });

  /** Where the person may no longer write, what they say goes to where they are now. */
  function follow(): void {
    const { workspaceId: open, canWrite } = read();
    if (open && canWrite) place.beginAt(open);
  }

  const keeper = createKeeper(id, () => ({
    userId,
    workspaceId: place.workspaceId,
    recapId: writer.id,
    translateTo,
    fields: {
      ...writer.first,
      name: name(),
      duration_minutes: duration(),
      user_notes: read().notes,
    },
    summary: read().summary,
    hasEnded: endedAt !== null,
  }));

  /** On the device, as long as there is no recap for them. Who clears them all keeps the last ones. */
  function keepNotes(): void {
    const { notes } = read();
    if (startedAt === null || isEmptyContent(notes) || isOver()) return;
    if (writer.id === null) keeper.describe();
    else saveNotes(writer.id, notes);
  }

  /** A failure is made up for by the next save. */
  const autosave = () => {
    if (isOver()) return;
    writer.save().catch((error) => console.warn('Auto-save error:', error));
  };

  const listen = createListener({
    transcript,
    idioma,
    stats,
    detectarVoz,
    voice: ownVoice,
    speakers,
    workspaceId: () => place.workspaceId,
    token: storedAccessToken,
    onLanguage: autosave,
    onSpeech: on.onSpeech,
  });

  /** The words and how far they reach change at once: a save may take them at any moment. */
  function note({ until }: RecordingWindow, heard: Heard | null): void {
    if (heard) transcript.appendTranscriptLine(...heard);
    heardUntil = until;
  }

  async function listenWherePossible(window: RecordingWindow): Promise<Heard | null> {
    try {
      return await listen(window);
    } catch (error) {
      if (!saysGone(error)) throw error;
      const tried = place.workspaceId;
      await on.onShutOut();
      follow();
      if (place.workspaceId === tried) throw error;
      return listen(window);
    }
  }

  const queue = createWindowQueue({
    say,
    onWorking: on.onWorking,
    transcribe: async (window) => note(window, await listenWherePossible(window)),
    onDone(window) {
      reason = '';
      note(window, null);
      if (transcript.text !== savedText) autosave();
    },
  });

  /** Somebody else signed in, or nobody is: nothing goes on in the name of the person who recorded. */
  function isOver(): boolean {
    if (generation === sessionGeneration()) return false;
    queue.close();
    return true;
  }

  /** Answers the recap, or null where nobody may write it any more. */
  async function writeEverything(): Promise<number | null> {
    await queue.waitForQueue();
    if (isOver()) return null;
    transcript.relabelOwnVoice(ownVoice.calibrateOwnVoice);
    await persist(() => (isOver() ? Promise.resolve() : writer.save()), patience);
    await place.moveTo(writer.id, () => read().workspaceId);
    if (isOver() || writer.id === null) return null;
    await speakers?.cerrarDiarizacion(writer.id, transcript.text, transcript.voices);
    keeper.finish();
    return writer.id;
  }

  function leave(): void {
    keeper.leave();
    stopDetecting();
  }

  return {
    id,
    transcript,
    idioma,
    stats,
    writer,
    seconds,
    name,
    autosave,
    keepNotes,
    leave,
    begin(): void {
      startedAt = Date.now();
      keepNotes();
    },
    end(): void {
      endedAt = Date.now();
      if (!isOver()) keeper.describe();
    },
    /** The recorder is gone, or has another meeting to tell of. */
    goOnUnseen(): void {
      isSeen = false;
      tellWaiting(id, writer.id, reason);
    },
    moveToOpenWorkspace: () => place.moveTo(writer.id, () => read().workspaceId),
    enqueueWindow(blob: Blob, offset: number): void {
      if (isOver()) return;
      keeper.keep(blob, offset);
      speakers?.feedDiarWindow(blob, offset);
      queue.enqueueWindow(blob, offset);
    },
    /** Resolves when every word is stored in the recap, and fails where that can't be. */
    finish: () => writeEverything().finally(leave),
    /** Whether a later page could finish it in place of this one. */
    get isSafe(): boolean {
      return keeper.isSafe;
    },
    hurry(): void {
      patience.hurry();
      void queue.drainTranscriptionQueue();
    },
  };
}

export type Run = ReturnType<typeof createRun>;
