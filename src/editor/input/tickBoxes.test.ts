// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { expect, onTestFinished, test } from 'vitest';
import { changeText } from '../area/changeText';
import { type PartialRichBlock, type RichEditor, richContentSchema } from '../schema';
import { tickBoxes } from './tickBoxes';

test('a box ticks its line, though the line has come in anew under another id', () => {
  const lines = (): PartialRichBlock[] =>
    ['Pan', 'Leche'].map((content) => ({ type: 'checkListItem', content }));
  const options = { schema: richContentSchema, extensions: [tickBoxes()], initialContent: lines() };
  const editor = BlockNoteEditor.create(options) as unknown as RichEditor;
  const place = document.body.appendChild(document.createElement('div'));
  editor.mount(place);
  onTestFinished(() => editor.unmount());
  changeText(editor, lines());
  const press = () => place.querySelectorAll('input')[1]?.click();
  const ticked = () => editor.document.map(({ props }) => 'checked' in props && props.checked);
  press();
  expect(ticked()).toEqual([false, true]);
  press();
  expect(ticked()).toEqual([false, false]);
});
