import { expect, test } from 'vitest';
import { joinRecordings, joinRichTexts } from './timeline';

test('each recording begins where the one before it ended, and its times move along', () => {
  const joined = joinRecordings([
    {
      id: 4,
      duration_minutes: 2,
      transcription: 'hola\n[🖥 02:20]\nchau',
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
    // The marker at 2:20 lies behind the rounded two minutes.
    offsets: { 4: 0, 9: 141, 7: 141 },
    transcription: 'hola\n[🖥 02:20]\nchau\n[🖥 62:11] fin',
    screen_description: '[02:20] Planilla\n\nsin hora\n\n[62:11] Fin',
    user_notes: 'nota',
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
