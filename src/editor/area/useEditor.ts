import { BlockNoteEditor } from '@blocknote/core';
import { withCollaboration } from '@blocknote/core/yjs';
import { useState } from 'react';
import { signAssetUrl } from '../../backend/assets';
import { idiomaActual } from '../../i18n';
import { columnDrop, columnDropCursor } from '../columns/columnDrop';
import { editorDictionary } from '../dictionary';
import { holdTab } from '../input/holdTab';
import { looseStars } from '../input/looseStars';
import { pasteHandler } from '../input/pastes';
import { simplePasteHandler } from '../input/simplePasteHandler';
import { type RichEditor, richContentSchema } from '../schema';
import { createTools, type EditorTools } from '../slots';
import { keepUndo } from '../together/keepUndo';
import { keepWhole } from '../together/keepWhole';
import type { SharedText } from '../together/types';
import { filesAsChips } from '../uploads/filesAsChips';
import { Uploads } from '../uploads/uploads';
import { cursorBlock } from './cursorBlock';
import { freshSelection } from './freshSelection';
import { onLinkClick } from './linkClicks';
import { TextSync } from './textSync';

interface Options {
  enableColumns?: boolean;
  simple?: boolean;
  shared?: SharedText;
}

export interface EditorParts {
  editor: RichEditor;
  tools: EditorTools;
  sync: TextSync;
  uploads: Uploads;
}

/** The framework's editor with our tools: made once, and then the same as long as the component lives. */
export function useEditor(options: Options): EditorParts {
  const [parts] = useState(() => makeEditor(options));
  return parts;
}

function makeEditor({ enableColumns, simple, shared }: Options): EditorParts {
  const tools = createTools();
  const uploads = new Uploads();
  const options = {
    schema: richContentSchema,
    extensions: [
      ...Object.values(tools).map(({ extension }) => extension),
      cursorBlock,
      freshSelection,
      looseStars,
      holdTab(),
      filesAsChips,
      ...(enableColumns ? [columnDrop] : []),
      ...(shared ? [keepUndo()] : []),
    ],
    uploadFile: (file: File, blockId?: string) => uploadInto(editor, uploads, file, blockId),
    resolveFileUrl: (url: string) =>
      signAssetUrl(url, uploads.owner.workspaceId, uploads.owner.getToken),
    ...(enableColumns && { dropCursor: columnDropCursor }),
    pasteHandler: simple ? simplePasteHandler : pasteHandler,
    links: { onClick: onLinkClick },
    dictionary: editorDictionary(idiomaActual()),
    domAttributes: { editor: { spellcheck: 'false' } },
    // Of a text that is pasted as it is, addresses alone become something else.
    _tiptapOptions: { enablePasteRules: ['link'] },
  };
  const editor: RichEditor = BlockNoteEditor.create(
    shared ? withCollaboration({ ...options, collaboration: shared.options }) : options,
  ) as unknown as RichEditor;
  if (shared) keepWhole(editor.pmSchema);
  return { editor, tools, uploads, sync: new TextSync(editor, shared !== undefined) };
}

/** What the framework's own ways of adding a file put into the block that they made for it. */
async function uploadInto(editor: RichEditor, uploads: Uploads, file: File, blockId = '') {
  try {
    const { url, record } = await uploads.upload(file);
    return { props: { url, name: record?.file_name || file.name } };
  } catch (error) {
    const props: { name?: string; url?: string } = editor.getBlock(blockId)?.props ?? {};
    // Made for this file alone, it would stay behind as a file that doesn't open.
    if (props.name && !props.url) editor.removeBlocks([blockId]);
    throw error;
  }
}
