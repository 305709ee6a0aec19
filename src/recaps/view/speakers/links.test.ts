import { expect, test } from 'vitest';
import { toldLinks, withLinks } from './links';

const heard = [0, 1, 2].map((speaker) => ({
  speaker,
  centroid: [speaker],
  match: { name: 'Eva', score: 0.8, id: 9, knowledge_entity_id: 4 },
}));
const transcription_diarized = '[0:01] Ana: hola\n[0:02] Speaker B: hola\n[0:03] Speaker C: hola';

test('who a speaker is, is known again at the next visit, unlike a mere likeness', () => {
  const ana = { entityId: 7, name: 'Ana' };
  const speaker_centroids = withLinks(heard, { 0: ana, 1: { entityId: 4, name: 'Eva' } });
  expect(speaker_centroids[2]).toEqual(heard[2]);
  // Nobody has written the name of the second yet: its voice only is the same.
  expect(toldLinks({ speaker_centroids, transcription_diarized })).toEqual({ 0: ana });
});
