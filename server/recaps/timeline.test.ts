import { expect, test } from 'vitest';
import { joinRecordings, joinRichTexts, joinSpeakers } from './timeline';

test('each recording begins where the one before it ended, and its times move along', () => {
  const joined = joinRecordings([
    {
      id: 4,
      duration_minutes: 2,
      transcription: 'hola\n[🖥 02:20]\nchau',
      transcription_diarized: '[2:30] Ana: chau',
      screen_description: '[02:20] Planilla\n\nsin hora',
      user_notes: '',
    },
    { id: 9, duration_minutes: null, transcription: '  ', user_notes: 'nota' },
    {
      id: 7,
      duration_minutes: 61,
      transcription: '[🖥 59:50] fin',
      screen_description: '[59:50] Fin',
    },
  ]);
  expect(joined).toEqual({
    // What Ana said at 2:30 lies behind the rounded two minutes.
    offsets: { 4: 0, 9: 151, 7: 151 },
    transcription: 'hola\n[🖥 02:20]\nchau\n[🖥 62:21] fin',
    screen_description: '[02:20] Planilla\n\nsin hora\n\n[62:21] Fin',
    user_notes: 'nota',
  });
});

test('who spoke stays told apart, under the next free letter', () => {
  const joined = joinSpeakers(
    [
      {
        id: 4,
        transcription_diarized: '[0:05] Yo: hola\n[0:09] Speaker B: sí',
        speaker_centroids: [
          { speaker: 0, centroid: [1], yo: true },
          { speaker: 1, centroid: [2] },
        ],
      },
      { id: 9, transcription: 'sin hablantes' },
      {
        id: 7,
        transcription_diarized: '[0:01] Speaker A: sigo\n[0:02] Yo: dale',
        speaker_centroids: [
          { speaker: 0, centroid: [3] },
          { speaker: 1, centroid: [4], yo: true },
        ],
      },
    ],
    { 4: 0, 9: 60, 7: 61 },
  );
  expect(joined).toEqual({
    transcription_diarized:
      '[00:05] Yo: hola\n[00:09] Speaker B: sí\nsin hablantes\n[01:02] Speaker C: sigo\n[01:03] Yo: dale',
    speaker_centroids: [
      { speaker: 0, centroid: [1], yo: true },
      { speaker: 1, centroid: [2] },
      { speaker: 2, centroid: [3] },
    ],
  });
});

test('notes keep their form when all agree, and lose no text when they don’t', () => {
  const block = { type: 'heading', content: [{ type: 'text', text: 'Uno', styles: {} }] };
  const line = (text: string) => ({
    type: 'paragraph',
    props: {},
    content: [{ type: 'text', text, styles: {} }],
  });
  expect(joinRichTexts(['<p>a</p>', '', '<p>b</p>'])).toBe('<p>a</p>\n<p>b</p>');
  expect(JSON.parse(joinRichTexts([JSON.stringify([block]), '<p>a &amp; b</p><p>c</p>']))).toEqual([
    block,
    line('a & b'),
    line('c'),
  ]);
});
