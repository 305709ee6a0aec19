import type { NewMeeting } from '../../backend/calls/recaps';
import { browserDatabase, RECORDED_SOUND } from '../../platform/database';
import type { SummaryChoice } from '../session/types';

/** A recording whose recap doesn't have all of its words yet. */
export interface KeptRecording {
  id: string;
  /** Who recorded it. */
  userId: string;
  workspaceId: string;
  /** Null for a recap that could not be created yet. */
  recapId: number | null;
  /** What it is then created with. */
  fields: NewMeeting;
  translateTo: string;
  summary: SummaryChoice;
  /** The person has stopped it. */
  hasEnded: boolean;
  keptAt: number;
}

export interface KeptWindow {
  recording: string;
  /** Seconds since the recording started. */
  offset: number;
  sound: Blob;
}

/** As it lies there: private windows refuse a `Blob`, and earlier versions stored one. */
type StoredWindow = Omit<KeptWindow, 'sound'> & {
  sound: Blob | { bytes: ArrayBuffer; type: string };
};

/** Signing out removes it: see the session. */
const database = browserDatabase(RECORDED_SOUND, 1, (sound) => {
  sound.createObjectStore('recordings', { keyPath: 'id' });
  sound.createObjectStore('windows', { keyPath: ['recording', 'offset'] });
});

const windowsOf = (id: string, until = Number.POSITIVE_INFINITY) =>
  IDBKeyRange.bound([id], [id, until]);

export const keepRecording = (recording: KeptRecording) =>
  database.within(['recordings'], 'readwrite', (recordings) => recordings.put(recording));

export async function keepWindow(
  recording: KeptRecording,
  { offset, sound }: Omit<KeptWindow, 'recording'>,
) {
  const stored = { bytes: await sound.arrayBuffer(), type: sound.type };
  return database.within(['recordings', 'windows'], 'readwrite', (recordings, windows) => {
    recordings.put(recording);
    windows.put({ recording: recording.id, offset, sound: stored } satisfies StoredWindow);
  });
}

export async function keptRecordings(): Promise<KeptRecording[]> {
  const { result } = await database.within(
    ['recordings'],
    'readonly',
    (recordings): IDBRequest<KeptRecording[]> => recordings.getAll(),
  );
  return result;
}

/** The first ones: a whole recording would fill the memory. */
export async function firstWindows(id: string, most: number): Promise<KeptWindow[]> {
  const { result } = await database.within(
    ['windows'],
    'readonly',
    (windows): IDBRequest<StoredWindow[]> => windows.getAll(windowsOf(id), most),
  );
  return result.map(({ sound, ...window }) => ({
    ...window,
    sound: sound instanceof Blob ? sound : new Blob([sound.bytes], { type: sound.type }),
  }));
}

/** Those that begin up to this second. */
export const forgetWindows = (recording: KeptRecording, until: number) =>
  database.within(['recordings', 'windows'], 'readwrite', (recordings, windows) => {
    recordings.put(recording);
    windows.delete(windowsOf(recording.id, until));
  });

export const forgetRecording = (id: string) =>
  database.within(['recordings', 'windows'], 'readwrite', (recordings, windows) => {
    recordings.delete(id);
    windows.delete(windowsOf(id));
  });
