import { BlockNoteEditor } from '@blocknote/core';
import { withCollaboration } from '@blocknote/core/yjs';
import { useState } from 'react';
import { signAssetUrl } from '../../backend/assets';
import { idiomaActual, traducir } from '../../i18n';
import { esPunteroGrueso } from '../../platform/detect';
import { columnDrop, columnDropCursor } from '../columns/columnDrop';
import { editorDictionary } from '../dictionary';
import { aroundTables } from '../input/aroundTables';
import { dividerOfDashes } from '../input/dashes';
import { freshDrag } from '../input/freshDrag';
import { holdTab } from '../input/holdTab';
import { writeOnBelow } from '../input/insertBlocks';
import { keepOthers } from '../input/keepOthers';
import { leaveList } from '../input/leaveList';
import { looseStars } from '../input/looseStars';
import { pasteBelow } from '../input/pasteBelow';
import { pasteHandler } from '../input/pastes';
import { selectFirst } from '../input/selectFirst';
import { simplePasteHandler } from '../input/simplePasteHandler';
import { tickBoxes } from '../input/tickBoxes';
import { isLink, typedLinks } from '../input/typedLinks';
import { undoSteps } from '../input/undoSteps';
import { type PartialRichBlock, type RichEditor, richContentSchema } from '../schema';
import { createTools, type EditorTools } from '../slots';
import { changeStored } from '../stored/changeStored';
import { migrateStoredBlocks } from '../stored/migrate';
import { changesAlone } from '../together/changesAlone';
import { keepUndo } from '../together/keepUndo';
import { keepWhole } from '../together/keepWhole';
import type { SharedText } from '../together/types';
import { reachToolbar } from '../toolbar/reachToolbar';
import { filesAsChips } from '../uploads/filesAsChips';
import { Uploads } from '../uploads/uploads';
import { cursorBlock } from './cursorBlock';
import { formerIds } from './formerIds';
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
  /** Changes the text with what took its time: also where the person has gone on to another one meanwhile. */
  changeLate: ChangeLate;
}

/** Answers nothing where the text can't be changed any more. */
type ChangeLate = <Result>(change: (editor: RichEditor) => Result) => Promise<Result | undefined>;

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
      formerIds(),
      cursorBlock,
      freshSelection,
      freshDrag,
      looseStars,
      holdTab(),
      selectFirst(),
      leaveList,
      aroundTables(),
      tickBoxes,
      pasteBelow(),
      typedLinks(),
      undoSteps(),
      reachToolbar,
      ...(simple ? [] : [dividerOfDashes()]),
      filesAsChips,
      ...(enableColumns ? [columnDrop] : []),
      ...(shared ? [keepUndo(), changesAlone()] : [keepOthers()]),
    ],
    uploadFile: (file: File, blockId?: string) => uploadInto(parts, file, blockId),
    resolveFileUrl: (url: string) =>
      signAssetUrl(url, uploads.owner.workspaceId, uploads.owner.getToken),
    // Tab indents also what is selected, and Escape leaves the cursor where it is.
    tabBehavior: 'prefer-indent' as const,
    disableExtensions: ['OverrideEscape'],
    ...(enableColumns && { dropCursor: columnDropCursor }),
    pasteHandler: simple ? simplePasteHandler : pasteHandler,
    links: { onClick: onLinkClick, isValidLink: isLink },
    dictionary: editorDictionary(idiomaActual()),
    domAttributes: { editor: { ...SPOKEN, spellcheck: 'false' } },
    // Of a text that is pasted as it is, addresses alone become something else.
    _tiptapOptions: {
      enablePasteRules: ['link'],
      editorProps: esPunteroGrueso() ? ABOVE_TOOLBAR : {},
    },
  };
  const editor: RichEditor = BlockNoteEditor.create(
    shared ? withCollaboration({ ...options, collaboration: shared.options }) : options,
  ) as unknown as RichEditor;
  if (shared) keepWhole(editor.pmSchema);
  const sync = new TextSync(editor, shared !== undefined);
  const changeLate: ChangeLate = async (change) => {
    if (!isClosed(editor)) return change(editor);
    if (!shared) return changeStored(sync.owner, change);
    const { result, content } = await shared.changeClosed(change);
    sync.owner.onChange?.(content);
    return result;
  };
  const parts = { editor, tools, uploads, sync, changeLate };
  return parts;
}

/** Over a keyboard on the screen lies the toolbar: the line that is written scrolls clear of it. */
const ABOVE_TOOLBAR = {
  scrollMargin: { top: 5, right: 5, bottom: 70, left: 5 },
  scrollThreshold: { top: 0, right: 0, bottom: 65, left: 0 },
};

/** What those hear who can't see it. */
const SPOKEN = {
  role: 'textbox',
  'aria-multiline': 'true',
  'aria-description': traducir('Alt+F10: formato. Escape y después Tab: salir del texto.'),
};

const isClosed = (editor: RichEditor) => editor._tiptapEditor.isDestroyed;

/** What the framework's own ways of adding a file put into the block that they made for it. */
async function uploadInto({ editor, uploads, changeLate }: EditorParts, file: File, id = '') {
  const isFromPanel = !editor.isFocused() && document.activeElement !== document.body;
  try {
    const { url, record } = await uploads.upload(file);
    const props = { url, name: record?.file_name || file.name };
    // They know only the editor that they began in.
    if (isClosed(editor)) {
      await changeLate((text) => {
        const block = text.getBlock(id);
        const arrived = block && { ...block, props: { ...block.props, ...props } };
        if (arrived) text.replaceBlocks([id], migrateStoredBlocks([arrived as PartialRichBlock]));
      });
    }
    if (isFromPanel) setTimeout(() => goOnBelowPanel(editor, id), PANEL_MS);
    return { props };
  } catch (error) {
    await changeLate((text) => {
      const props: { name?: string; url?: string } = text.getBlock(id)?.props ?? {};
      // Made for this file alone, it would stay behind as a file that doesn't open.
      if (props.name && !props.url) text.removeBlocks([id]);
    });
    throw error;
  }
}

/** In this time the framework has closed the panel in which a file was chosen. */
const PANEL_MS = 100;

/** The panel takes the keyboard along. */
function goOnBelowPanel(editor: RichEditor, id: string) {
  if (isClosed(editor) || document.activeElement !== document.body || !editor.getBlock(id)) return;
  writeOnBelow(editor, id);
  editor.focus();
}
