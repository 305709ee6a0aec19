// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { expect, test } from 'vitest';
import { richContentSchema } from '.';

const line = (...content: object[]) => ({ type: 'paragraph', content });
const column = (width: number, text: string) => ({
  type: 'column',
  props: { width },
  children: [line({ type: 'text', text, styles: {} })],
});

const own = [
  line(
    { type: 'docref', props: { docId: '7', title: 'Plan "A" <b>' } },
    { type: 'recapref', props: { recapId: '8', title: 'Lunes' } },
    { type: 'canvasref', props: { canvasId: '9', title: 'Mapa' } },
    {
      type: 'fileref',
      props: { fileId: '3', url: 'https://a.b/c.pdf', name: 'c.pdf', mime: 'application/pdf' },
    },
    { type: 'inlinemath', props: { code: 'a < b' } },
    { type: 'sourceref', props: { channel: 'telegram' } },
  ),
  { type: 'mermaid', props: { code: 'graph TD\n  A --> B', width: 300 } },
  { type: 'math', props: { code: '\\frac{a}{b}' } },
  { type: 'columnList', children: [column(1, 'uno'), column(2, 'dos')] },
];

test('own content comes back from the HTML that it is written as', () => {
  const editor = BlockNoteEditor.create({ schema: richContentSchema });
  editor.replaceBlocks(editor.document, own as never);
  const html = editor.blocksToHTMLLossy();
  expect(editor.tryParseHTMLToBlocks(html)).toMatchObject(own);
  const full = editor.blocksToFullHTML(editor.document);
  expect(editor.tryParseHTMLToBlocks(full)).toMatchObject(own);
});

test('what the framework fills a gap with is an empty line', () => {
  const { nodes } = BlockNoteEditor.create({ schema: richContentSchema }).pmSchema;
  expect(nodes.column?.createAndFill()?.firstChild?.firstChild?.type.name).toBe('paragraph');
});
