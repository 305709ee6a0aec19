import { beforeEach, expect, it, vi } from 'vitest';
import { ServerFunctionError } from '../../backend/caller';
import {
  createMeeting,
  type MeetingFields,
  moveMeetingToWorkspace,
  updateMeeting,
} from '../../backend/calls/recaps';
import type { Meeting } from '../../records/meeting';
import { createRecapPlace } from './recapPlace';
import { createRecapWriter } from './recapWriter';

vi.mock('../../backend/calls/recaps');
const create = vi.mocked(createMeeting);
const update = vi.mocked(updateMeeting);
const move = vi.mocked(moveMeetingToWorkspace);
const recap = { id: 7 } as Meeting;

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'warn').mockReturnValue();
  create.mockResolvedValue(recap);
});

function write(more: MeetingFields = {}) {
  const said = { transcription: '', name: 'Reunión', ...more };
  const onCreated = vi.fn();
  const now = () => ({ ...said });
  return {
    said,
    onCreated,
    writer: createRecapWriter({
      workspaceId: () => 'a',
      first: now(),
      now,
      onCreated,
      onSaved() {},
      onGone: () => true,
    }),
  };
}

it('never lets an older transcript arrive after a newer one', async () => {
  const { said, writer } = write();
  await writer.open();
  const answers: (() => void)[] = [];
  update.mockImplementation(() => new Promise((resolve) => answers.push(() => resolve(recap))));

  said.transcription = 'uno';
  const saves = [writer.save()];
  await vi.waitFor(() => expect(update).toHaveBeenCalledOnce());
  for (const text of ['uno dos', 'uno dos tres']) {
    said.transcription = text;
    saves.push(writer.save());
  }
  expect(update).toHaveBeenCalledOnce();
  answers.shift()?.();
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  answers.shift()?.();
  await Promise.all(saves);
  expect(update.mock.calls.map(([, fields]) => fields.transcription)).toEqual([
    'uno',
    'uno dos tres',
  ]);
});

it('creates the recap with a later save where that failed, and only once', async () => {
  const { said, onCreated, writer } = write();
  create.mockRejectedValueOnce(new Error('500'));
  await expect(writer.open()).rejects.toThrow('500');
  await Promise.all([writer.save(), writer.save()]);
  expect([create.mock.calls.length, onCreated.mock.calls.length]).toEqual([2, 1]);
  expect(writer.id).toBe(7);

  // What could not be saved is saved the next time, and a name that others gave the recap stays.
  said.transcription = 'uno';
  update.mockRejectedValueOnce(new Error('502'));
  await expect(writer.save()).rejects.toThrow('502');
  await writer.save();
  await writer.save();
  expect(update.mock.calls).toEqual(Array(2).fill([7, { transcription: 'uno' }]));
});

it('begins anew with every word where the recap is deleted meanwhile, and outside of a folder that is gone', async () => {
  const { said, writer } = write({ parent_document_id: 3 });
  create.mockRejectedValueOnce(new ServerFunctionError('', 400, {}));
  said.transcription = 'uno';
  update.mockRejectedValueOnce(new ServerFunctionError('', 404, {}));
  await expect(writer.save()).rejects.toThrow();
  create.mockResolvedValue({ ...recap, id: 8 });
  said.transcription = 'uno dos';
  await writer.save();
  expect(update).toHaveBeenLastCalledWith(8, { transcription: 'uno dos' });
  expect(create.mock.calls.map(([, fields]) => fields.parent_document_id)).toEqual([3, null, 3]);
  const [first, , last] = create.mock.calls.map(([, fields]) => fields.request_id);
  expect(last).not.toBe(first);
});

it('takes the recap along to where the person may write, and back to its folder', async () => {
  const place = createRecapPlace({ workspaceId: 'a', parentDocumentId: 3 });
  move.mockImplementation(async (_, to) => {
    if (to === 'read-only') throw new Error('403');
  });
  const seen: string[] = [];
  for (const open of ['a', 'b', 'read-only', 'a']) {
    await place.moveTo(7, () => open);
    seen.push(place.workspaceId);
  }
  expect(seen).toEqual(['a', 'b', 'b', 'a']);
  expect(update.mock.calls).toEqual([[7, { parent_document_id: 3 }]]);

  // Of two quick changes the last one counts.
  let selected = 'b';
  const moves = [place.moveTo(7, () => selected)];
  selected = 'c';
  moves.push(place.moveTo(7, () => selected));
  await Promise.all(moves);
  expect(place.workspaceId).toBe('c');
});
