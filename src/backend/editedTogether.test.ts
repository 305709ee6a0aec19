// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { saveTypedDocument, updateDocumentRequest } from './calls/documents';
import { saveTypedMeeting, updateMeeting } from './calls/recaps';
import { editTogether, fromEditors } from './editedTogether';
import { fakeBackend, tokenFor } from './testing/fakeBackend';
import { storeTokens } from './tokens';

test('an editor that was closed takes nothing from one that was opened since', () => {
  const isEdited = () => 'from_editor' in fromEditors(7, { content: '' }, { content: 'document' });
  const [first, second] = [editTogether('document', 7), editTogether('document', 7)];
  first();
  first();
  expect(isEdited()).toBe(true);
  second();
  expect(isEdited()).toBe(false);
});

test('only what is typed counts as shown by the open editor of the same page', async () => {
  storeTokens(tokenFor(3600));
  const answer = () => ({ body: { success: true, data: {} } });
  const { calls } = fakeBackend({ 'update-document': answer, 'update-meeting': answer });
  const stops = [editTogether('document', 7), editTogether('meeting_transcription', 7)];
  await saveTypedDocument('w', 7, { content: 'typed' });
  await updateDocumentRequest('w', 7, { content: 'with a picture' });
  await saveTypedMeeting(7, { transcription: 'typed' });
  await updateMeeting(7, { transcription: 'heard' });
  for (const stop of stops) stop();
  expect(calls.map(({ body }) => body.from_editor)).toEqual([
    ['document'],
    undefined,
    ['meeting_transcription'],
    undefined,
  ]);
});
