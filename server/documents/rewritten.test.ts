/*
 * Sends blocks through Markdown and back, once unchanged and once with a corrected list, and tells
 * by their ids which of them were kept.
 */
import { expect, test } from 'vitest';
import type { Bloque } from '../../src/records/richContent';
import { contentAsMarkdown } from './asMarkdown';
import { rewritten } from './rewritten';

/**
 * The text is the id, so an id in the result names the block it came from.
 */
const line = (type: string, text: string, props = {}): Bloque =>
  ({
    id: text,
    type,
    props,
    content: [{ type: 'text', text, styles: {} }],
    children: [],
  }) as Bloque;
const picture = {
  id: 'p',
  type: 'image',
  props: { url: 'https://x.example/a.png', previewWidth: 300 },
};
/**
 * Told as two paragraphs, yet it has to come back as the one block "c".
 */
const columns = {
  id: 'c',
  type: 'columnList',
  children: [
    { type: 'column', children: [line('paragraph', 'uno')] },
    { type: 'column', children: [line('paragraph', 'dos')] },
  ],
};

test('what a program sends back unchanged stays the block that it was', () => {
  const blocks = [
    line('heading', 'Obra', { level: 2 }),
    picture,
    line('numberedListItem', 'Cavar'),
    line('numberedListItem', 'Llenr'),
    columns,
    line('paragraph', 'Fin', { textColor: 'red' }),
  ];
  const markdown = contentAsMarkdown(JSON.stringify(blocks));
  const again = (text: string) => JSON.parse(rewritten(JSON.stringify(blocks), text, () => false));
  expect(again(markdown)).toEqual(blocks);

  // With "Cavar" gone the other item may be counted differently, but only its corrected words make
  // it a new block, with an id that can't be foreseen.
  const corrected = again(markdown.replace('Llenr', 'Llenar').replace('1. Cavar\n', ''));
  expect(corrected.map(({ id }: { id: string }) => id)).toEqual([
    'Obra',
    'p',
    expect.any(String),
    'c',
    'Fin',
  ]);
  expect(corrected[2]).toMatchObject({ type: 'numberedListItem', content: [{ text: 'Llenar' }] });
});
