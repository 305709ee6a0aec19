// @vitest-environment jsdom
import { BlockNoteEditor } from '@blocknote/core';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { textoDeRenglones } from '../../records/lines/noteText';
import { type RichEditor, richContentSchema } from '../schema';
import { slashMenuItems } from './slashMenuItems';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 6, 3, 9, 10) });
});
afterEach(() => vi.useRealTimers());

test.each([
  ['2026-07-03', '⏰ 09:30 —'],
  ['2026-07-02', '⏰ 2026-07-03 09:30 —'],
  [undefined, '⏰ 09:30 —'],
])('a reminder names its day in the note of another one: %s', (noteDate, marker) => {
  const editor = BlockNoteEditor.create({ schema: richContentSchema }) as unknown as RichEditor;
  editor.mount(document.createElement('div'));
  const [item] = slashMenuItems(editor, {
    ...{ query: 'reminder', simple: true, reminderHint: '' },
    noteDate,
  });
  item?.onItemClick();
  expect(textoDeRenglones(JSON.stringify(editor.document)).trim()).toBe(marker);
});
