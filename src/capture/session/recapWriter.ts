import { saysGone } from '../../backend/caller';
import { type MeetingFields, type NewMeeting, updateMeeting } from '../../backend/calls/recaps';
import { newUuid } from '../../platform/uuid';
import type { Meeting } from '../../records/meeting';
import { createRecap } from './createRecap';

interface RecapWriterOptions {
  /** Where a recap is created now. */
  workspaceId(): string;
  /** What the recap begins with. */
  first: MeetingFields;
  /** What there is to save at this moment. */
  now(): MeetingFields;
  onCreated(recap: Meeting): void;
  /** With all that the recap has by now. */
  onSaved(fields: MeetingFields): void;
  /** Nobody can write the recap any more. Answers whether all of it goes into a new one. */
  onGone(): boolean;
}

/**
 * The recap of a recording. One request is under way at a time and takes the newest text along, so
 * that no older one can arrive after it. What hasn't changed here stays out: somebody may have given the recap
 * another name meanwhile. A recap that could not be created is created with the next save.
 */
export function createRecapWriter({ workspaceId, now, ...on }: RecapWriterOptions) {
  const begin = (): NewMeeting => ({ ...on.first, request_id: newUuid() });
  let id: number | null = null;
  let first = begin();
  let saved: MeetingFields = first;
  let isWanted = false;
  let running: Promise<void> | null = null;

  async function open(): Promise<number> {
    if (id !== null) return id;
    const recap = await createRecap(workspaceId(), first);
    id = recap.id;
    on.onCreated(recap);
    return id;
  }

  async function write(): Promise<void> {
    const recap = await open();
    while (isWanted) {
      isWanted = false;
      const latest = now();
      const changed = changesOf(saved, latest);
      if (changed) await updateMeeting(recap, changed);
      saved = latest;
      on.onSaved(saved);
    }
  }

  async function writeOrBeginAnew(): Promise<void> {
    try {
      await write();
    } catch (error) {
      if (saysGone(error) && on.onGone()) {
        id = null;
        first = begin();
        saved = first;
      }
      throw error;
    }
  }

  /** One after the other, also where the last one failed. */
  function inTurn(action: () => Promise<unknown>): Promise<void> {
    const turn = (running ?? Promise.resolve())
      .catch(() => {})
      .then(async () => void (await action()));
    const settled = turn.finally(() => {
      if (running === settled) running = null;
    });
    running = settled;
    return settled;
  }

  return {
    get id() {
      return id;
    },
    /** What the recap is created with. */
    get first() {
      return first;
    },
    open: () => inTurn(open),
    /** Resolves when all that was there has been stored. */
    save(): Promise<void> {
      // Whoever waits for its turn already will save this, too.
      if (isWanted && running) return running;
      isWanted = true;
      return inTurn(writeOrBeginAnew);
    },
  };
}

function changesOf(before: MeetingFields, after: MeetingFields): MeetingFields | null {
  const changed = Object.entries(after).filter(
    ([field, value]) => value !== before[field as keyof MeetingFields],
  );
  return changed.length > 0 ? Object.fromEntries(changed) : null;
}
