import {
  BasicTextStyleButton,
  BlockTypeSelect,
  ColorStyleButton,
  CreateLinkButton,
  DesktopFormattingToolbarController,
  FileCaptionButton,
  FormattingToolbar,
  FormattingToolbarController,
  NestBlockButton,
  TextAlignButton,
  UnnestBlockButton,
  useBlockNoteEditor,
  useEditorState,
} from '@blocknote/react';
import { createContext, type KeyboardEvent, type ReactNode, useContext } from 'react';
import { esPunteroGrueso } from '../../platform/detect';
import { LAYERS } from '../../ui/layers';
import { FILE_TYPES } from '../area/fileBlocks';
import type { RichTextEditorProps } from '../types';
import { AiRewriteButton } from './AiRewriteButton';
import { OpenFileButton } from './OpenFileButton';
import { SaveAsTagButton } from './SaveAsTagButton';

/** What the owner of the text does for the toolbar. */
export const ToolbarContext = createContext<
  Pick<RichTextEditorProps, 'onAddEntity' | 'onAiRewrite'>
>({});

/**
 * What floats over a selection. The one for telephones follows their keyboard by properties of the page
 * itself, at which all of the page is measured anew.
 */
export function EditorToolbar() {
  const Controller = esPunteroGrueso()
    ? FormattingToolbarController
    : DesktopFormattingToolbarController;
  return <Controller formattingToolbar={Buttons} floatingUIOptions={FLOATING} />;
}

const FLOATING = {
  useFloatingOptions: { strategy: 'fixed' },
  elementProps: { style: { zIndex: LAYERS.editorToolbar } },
} as const;

function Buttons() {
  const { onAddEntity, onAiRewrite } = useContext(ToolbarContext);
  const editor = useBlockNoteEditor();
  const { file, hasText } = useEditorState({
    editor,
    selector: ({ editor }) => {
      const selected = editor.getSelection()?.blocks ?? [editor.getTextCursorPosition().block];
      const block = selected.find(({ type }) => FILE_TYPES.has(type));
      return {
        file: block && { url: String((block.props as { url?: string }).url ?? '') },
        // A diagram or a formula has tools of its own.
        hasText: selected.some(({ content }) => content !== undefined),
      };
    },
  });
  if (!file && !hasText) return null;
  if (file) {
    return (
      <Tools>
        {file.url && <OpenFileButton url={file.url} />}
        <FileCaptionButton />
      </Tools>
    );
  }
  return (
    <Tools>
      {onAiRewrite && <AiRewriteButton onAiRewrite={onAiRewrite} />}
      {onAddEntity && <SaveAsTagButton onAddEntity={onAddEntity} />}
      <BlockTypeSelect />
      <BasicTextStyleButton basicTextStyle="bold" />
      <BasicTextStyleButton basicTextStyle="italic" />
      <BasicTextStyleButton basicTextStyle="underline" />
      <BasicTextStyleButton basicTextStyle="strike" />
      <TextAlignButton textAlignment="left" />
      <TextAlignButton textAlignment="center" />
      <TextAlignButton textAlignment="right" />
      <ColorStyleButton />
      <NestBlockButton />
      <UnnestBlockButton />
      <CreateLinkButton />
    </Tools>
  );
}

/** The framework puts the one for telephones, and what opens from it, behind whatever lies over the page. */
function aboveDialogs(tools: HTMLElement | null) {
  const frame = tools?.closest('.bn-mobile-formatting-toolbar')?.parentElement;
  if (frame) Object.assign(frame.style, { position: 'relative', zIndex: LAYERS.phoneToolbar });
}

/** Escape leads back into the text, with the selection as it was. */
function Tools({ children }: { children: ReactNode }) {
  const editor = useBlockNoteEditor();
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    editor.focus();
  };
  return (
    <FormattingToolbar>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it hears of its buttons. */}
      <div ref={aboveDialogs} style={{ display: 'contents' }} onKeyDown={onKeyDown}>
        {children}
      </div>
    </FormattingToolbar>
  );
}
