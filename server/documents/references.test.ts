import { expect, test } from 'vitest';
import { referencesIn } from './references';

const stored = '/storage/v1/object/public/editor-assets/w/a.png';

test('chips, old links and stored files are found wherever blocks nest', () => {
  const line = (...content: unknown[]) => ({ type: 'paragraph', content, children: [] });
  const blocks = [
    line(
      { type: 'docref', props: { docId: '7', title: 'Plan' } },
      { type: 'docref', props: { docId: '7' } },
    ),
    {
      ...line({ type: 'link', href: '#qvdoc-8', content: [{ type: 'text', text: 'viejo' }] }),
      children: [line({ type: 'recapref', props: { recapId: '3' } })],
    },
    {
      type: 'table',
      content: {
        type: 'tableContent',
        rows: [
          {
            cells: [
              { type: 'tableCell', content: [{ type: 'canvasref', props: { canvasId: '5' } }] },
            ],
          },
        ],
      },
    },
    line({ type: 'fileref', props: { fileId: '9', url: stored, name: 'a' } }),
    line(
      { type: 'link', href: 'https://example.com', content: [] },
      { type: 'docref', props: { docId: '' } },
    ),
    { type: 'image', props: { url: 'https://example.com/b.png' } },
  ];
  expect(referencesIn(JSON.stringify(blocks))).toEqual([
    { kind: 'document', target: '7' },
    { kind: 'document', target: '8' },
    { kind: 'recap', target: '3' },
    { kind: 'canvas', target: '5' },
    { kind: 'file', target: '9' },
    { kind: 'url', target: stored },
    { kind: 'url', target: 'https://example.com/b.png' },
  ]);
});

test('HTML holds them as attributes, and a text that only begins like blocks is HTML', () => {
  const html = `[1] <span data-ref="recap" data-ref-id="4" data-ref-title="x">x</span>
    <a href="#qvdoc-12">y</a> <a href="https://example.com">z</a> <img src="${stored}?a=1&amp;b=2">`;
  expect(referencesIn(html)).toEqual([
    { kind: 'recap', target: '4' },
    { kind: 'document', target: '12' },
    { kind: 'url', target: `${stored}?a=1&b=2` },
  ]);
});
