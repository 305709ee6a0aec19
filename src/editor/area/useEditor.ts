import { BlockNoteEditor } from '@blocknote/core';
import { withCollaboration } from '@blocknote/core/yjs';
import { useState } from 'react';
import { idiomaActual } from '../../i18n';
import { editorDictionary } from '../dictionary';
import { columnsSchema, type RichEditor, richContentSchema } from '../schema';
import { createTools, type EditorTools } from '../slots';
import type { SharedText } from '../together/types';
import { TextSync } from './textSync';

interface Options {
  enableColumns?: boolean;
  shared?: SharedText;
}

export interface EditorParts {
  editor: RichEditor;
  tools: EditorTools;
  sync: TextSync;
}

/** The framework's editor with our tools: made once, and then the same as long as the component lives. */
export function useEditor(options: Options): EditorParts {
  const [parts] = useState(() => makeEditor(options));
  return parts;
}

function makeEditor({ enableColumns, shared }: Options): EditorParts {
  const tools = createTools();
  const options = {
    schema: enableColumns ? columnsSchema : richContentSchema,
    extensions: Object.values(tools).map(({ extension }) => extension),
    dictionary: editorDictionary(idiomaActual()),
    domAttributes: { editor: { spellcheck: 'false' } },
  };
  const editor = BlockNoteEditor.create(
    shared ? withCollaboration({ ...options, collaboration: shared.options }) : options,
  ) as unknown as RichEditor;
  return { editor, tools, sync: new TextSync(editor, shared !== undefined) };
}
