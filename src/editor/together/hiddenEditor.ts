import { BlockNoteEditor } from '@blocknote/core';
import { type PartialRichBlock, type RichEditor, richContentSchema } from '../schema';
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

/** Does something to blocks that no editor shows. `text` is what they are then. */
export function changeUnseen<Result>(
  blocks: PartialRichBlock[],
  change: (editor: RichEditor) => Result,
) {
  const editor = hiddenEditor();
  editor.replaceBlocks(editor.document, blocks);
  const result = change(editor);
  return { result, text: editor.prosemirrorState.doc };
}
