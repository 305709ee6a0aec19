import { ServerFunctionError } from '../../backend/caller';
import { getMeeting } from '../../backend/calls/recaps';
import { continueTranscript } from '../../backend/calls/speech';
import { storedUser } from '../../backend/tokens';
import { lockOfRecording } from '../../platform/recordingGuard';
import { createRecap } from '../session/createRecap';
import { saveNotes } from '../session/notes';
import { listenToKept } from './listenToKept';
import {
  firstWindows,
  forgetRecording,
  forgetWindows,
  type KeptRecording,
  type KeptWindow,
  keptRecordings,
} from './soundDatabase';
import { finishUnseen, tellWaiting } from './unseen';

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
    await navigator.locks.request(lockOfRecording(id), { ifAvailable: true }, async (lock) => {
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
  const { id, keptAt, recapId, summary, fields, hasEnded } = recording;
  if (Date.now() - keptAt > LONGEST_KEPT_MS) return forgetRecording(id);
  if (recapId !== null) {
    const recap = await unlessGone(recapId);
    // One in the trash may come back from there.
    if (!recap) return;
    // The last save may have arrived after its page was gone.
    await forgetWindows(recording, recap.heard_until ?? -1);
  }
  await finishUnseen({
    id,
    recapId,
    summary,
    name: fields.name ?? '',
    brokeOffAt: hasEnded ? null : keptAt,
    work: writeDown(recording),
  });
}

const unlessGone = (recapId: number) =>
  getMeeting(recapId).catch((error) => {
    if (error instanceof ServerFunctionError && error.status === 404) return null;
    throw error;
  });

/** Sound is forgotten once the server has its words, so that whoever is interrupted here goes on there. */
async function writeDown(recording: KeptRecording): Promise<number | null> {
  let { recapId } = recording;
  const listening = listenToKept(recording, (reason) => tellWaiting(recording.id, recapId, reason));
  const findRecap = async () => {
    recapId ??= await listening.untilItWorks(() => create(recording));
    return recapId;
  };
  try {
    if (recording.fields.user_notes) await findRecap();
    for (;;) {
      const windows = stretchOf(await firstWindows(recording.id, MOST_WINDOWS));
      const last = windows.at(-1);
      if (!last) break;
      const words = await listening.hear(windows);
      if (words) {
        const id = await findRecap();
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

async function create({ id, workspaceId, fields }: KeptRecording): Promise<number> {
  const recap = await createRecap(workspaceId, { request_id: id, ...fields });
  // An earlier page may have made it before there were any.
  const { user_notes: notes } = fields;
  if (notes && recap.user_notes !== notes) saveNotes(recap.id, notes);
  return recap.id;
}

const stretchOf = (windows: KeptWindow[]): KeptWindow[] =>
  windows.filter(({ offset }) => offset < (windows[0]?.offset ?? 0) + STRETCH_SECONDS);
