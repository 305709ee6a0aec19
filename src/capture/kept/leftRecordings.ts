import { ServerFunctionError } from '../../backend/caller';
import { createMeeting, getMeeting } from '../../backend/calls/recaps';
import { continueTranscript } from '../../backend/calls/speech';
import { storedUser } from '../../backend/tokens';
import { lockOf } from './keeper';
import { listenToKept } from './listenToKept';
import {
  firstWindows,
  forgetRecording,
  forgetWindows,
  type KeptRecording,
  type KeptWindow,
  keptRecordings,
} from './soundDatabase';
import { finishUnseen } from './unseen';

const LONGEST_KEPT_MS = 30 * 24 * 60 * 60 * 1000;
/** What is turned into words at once. */
const STRETCH_SECONDS = 60;
const MOST_WINDOWS = 12;

/**
 * Goes on with the recordings that an earlier page could not finish: their last words reach their recaps. Of
 * several pages one does each.
 */
export async function finishLeftRecordings(): Promise<void> {
  if (!navigator.locks) return;
  for (const { id } of await ownRecordings()) {
    await navigator.locks.request(lockOf(id), { ifAvailable: true }, async (lock) => {
      // Another page may have finished it since.
      const recording = lock && (await ownRecordings()).find((kept) => kept.id === id);
      if (recording) await finish(recording);
    });
  }
}

async function ownRecordings(): Promise<KeptRecording[]> {
  const kept = await keptRecordings().catch(() => []);
  return kept.filter(({ userId }) => userId === storedUser()?.id);
}

async function finish(recording: KeptRecording): Promise<void> {
  const { id, keptAt, recapId, summary, fields } = recording;
  if (Date.now() - keptAt > LONGEST_KEPT_MS) return forgetRecording(id);
  // A recap in the trash may come back from there.
  if (recapId !== null && (await isGone(recapId))) return;
  await finishUnseen({ id, summary, name: fields.name ?? '', work: writeDown(recording) });
}

const isGone = (recapId: number) =>
  getMeeting(recapId).then(
    () => false,
    (error) => error instanceof ServerFunctionError && error.status === 404,
  );

/** Sound is forgotten once the server has its words, so that whoever is interrupted here goes on there. */
async function writeDown(recording: KeptRecording): Promise<number | null> {
  const listening = listenToKept(recording);
  let { recapId } = recording;
  try {
    for (;;) {
      const windows = stretchOf(await firstWindows(recording.id, MOST_WINDOWS));
      const last = windows.at(-1);
      if (!last) break;
      const words = await listening.hear(windows);
      if (words) {
        recapId ??= await listening.untilItWorks(() => create(recording));
        const id = recapId;
        await listening.untilItWorks(() => continueTranscript(id, words, last.offset));
      }
      await forgetWindows({ ...recording, recapId }, last.offset);
    }
    await forgetRecording(recording.id);
    return recapId;
  } finally {
    listening.stop();
  }
}

async function create({ workspaceId, fields }: KeptRecording): Promise<number> {
  const recap = await createMeeting(workspaceId, fields);
  if (!recap) throw new Error('No se pudo crear el recap');
  return recap.id;
}

const stretchOf = (windows: KeptWindow[]): KeptWindow[] =>
  windows.filter(({ offset }) => offset < (windows[0]?.offset ?? 0) + STRETCH_SECONDS);
