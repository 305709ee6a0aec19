// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { storeTokens } from '../tokens';
import { type DataChangedDetail, onWindowEvent } from '../windowEvents';
import { getEntityMeetings, getMeetings, saveMeetingText, updateMeeting } from './recaps';

let announced: DataChangedDetail[] = [];
// Registered once for all tests. It pushes to whichever array the variable holds at that moment,
// so replacing the array before each test is enough to start empty.
onWindowEvent('qv:data-changed', (detail) => announced.push(detail));

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  storeTokens(tokenFor(3600));
  announced = [];
});

test('light rows are asked for and marked, full ones are neither', async () => {
  const { calls } = fakeBackend({ 'get-meetings': () => ({ body: { data: [{ id: 1 }] } }) });
  expect(await getMeetings('w', { light: true, limit: 200 })).toEqual([{ id: 1, _light: true }]);
  expect(await getMeetings('w', { light: false })).toEqual([{ id: 1 }]);
  // The limit of 200 travels as the text '200', and light: false becomes undefined in getMeetings,
  // so the second request has no such field.
  expect(calls.map(({ body }) => body)).toEqual([
    { workspace_id: 'w', limit: '200', light: '1' },
    { workspace_id: 'w' },
  ]);
});

test('only a recap that moves is news for the lists', async () => {
  fakeBackend({ 'update-meeting': () => ({ body: {} }) });
  await updateMeeting(1, { name: 'Daily', notes: '' });
  expect(announced).toEqual([]);
  // The presence of the field counts, not its value: null also moves the recap, out of its folder.
  await updateMeeting(1, { parent_document_id: null });
  expect(announced).toEqual([{ kinds: ['meeting'] }]);
});

test('a text is united with what somebody else wrote since', async () => {
  const texts = { notes: 'uno, dos', notes_hash: 'h2' };
  // Accepts a text only when its base is the hash h2, and otherwise answers 409 with the newer
  // text.
  const { calls } = fakeBackend({
    'update-meeting': ({ body }) =>
      (body.base as { notes: string }).notes === 'h2'
        ? { body: { data: { id: 1, notes_hash: 'h3' } } }
        : { status: 409, body: { success: false, error: 'No', code: 'text_changed', texts } },
  });
  const base = { text: 'uno', hash: 'h1' };
  // Puts what was added to the base behind their text: 'uno y más' without its first 3 characters
  // is ' y más', which gives 'uno, dos y más'.
  const merge = (mine: string, from: string, theirs: string) => theirs + mine.slice(from.length);
  const saved = await saveMeetingText(1, 'notes', 'uno y más', { base, merge });
  expect(saved).toEqual({ text: 'uno, dos y más', hash: 'h3' });
  // The first went out with h1 and was refused, the second with h2 and the united text.
  expect(calls).toHaveLength(2);
});

test('the recaps of an entity come newest first, and none when they can’t be read', async () => {
  let status = 200;
  const rows = [
    { id: 1, date: '2027-01-01' },
    { id: 2, date: '2027-03-01' },
    { id: 3, date: '2027-02-01' },
  ];
  // Recap 3 stays untagged and must drop out. The id is the number 9 here and '9' in the call,
  // since both are compared as text.
  const items = [1, 2].map((meeting_id) => ({ id: 9, meeting_id }));
  fakeBackend({
    'get-meeting-entities': () => ({ body: { data: { items } } }),
    'get-meetings': () => ({ status, body: { data: rows } }),
  });
  expect((await getEntityMeetings('w', '9')).map(({ id }) => id)).toEqual([2, 1]);
  // The fake reads this at each request, so only get-meetings fails now, and that alone empties
  // the answer.
  status = 500;
  expect(await getEntityMeetings('w', '9')).toEqual([]);
});
