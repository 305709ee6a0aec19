import { BlockNoteEditor } from '@blocknote/core';
import { type RichEditor, richContentSchema } from '../schema';
import { keepWhole } from './keepWhole';

let reader: RichEditor | null = null;

/** An editor that nobody sees. It knows everything that a text can hold. */
export function hiddenEditor(): RichEditor {
  if (reader) return reader;
  const options = { schema: richContentSchema, _headless: true };
  reader = BlockNoteEditor.create(options) as unknown as RichEditor;
  keepWhole(reader.pmSchema);
  return reader;
}
