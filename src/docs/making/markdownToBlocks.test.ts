import { expect, test } from 'vitest';
import { markdownToBlocksJSON } from './markdownToBlocks';

test('pictures become blocks, and links to documents their references', () => {
  const text = '![Plano](https://x/a.png)\n\n- Ver [Agenda](#qvdoc-42) y [la web](https://x)';
  expect(JSON.parse(markdownToBlocksJSON(text))).toMatchObject([
    { type: 'image', props: { url: 'https://x/a.png', caption: 'Plano' } },
    {
      type: 'bulletListItem',
      content: [
        { text: 'Ver ' },
        { type: 'docref', props: { docId: '42', title: 'Agenda' } },
        { text: ' y ' },
        { type: 'link', href: 'https://x' },
      ],
    },
  ]);
});
