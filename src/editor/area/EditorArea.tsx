import { BlockNoteView } from '@blocknote/mantine';
import '@blocknote/mantine/style.css';
import { useImperativeHandle, useRef } from 'react';
import { useMentionOpener } from '../../entities/useMentionOpener';
import { classes } from '../../ui/classes';
import { useInput } from '../input/useInput';
import { EditableContext } from '../schema/editable';
import { SlashMenu } from '../slash/SlashMenu';
import type { SharedText } from '../together/types';
import { EditorToolbar } from '../toolbar/EditorToolbar';
import type { RichTextEditorProps } from '../types';
import { UploadList } from '../uploads/UploadList';
import { useUploadSettings } from '../uploads/useUploadSettings';
import styles from './EditorArea.module.css';
import './text.css';
import { makeHandle } from './handle';
import { useContent } from './useContent';
import { useEditor } from './useEditor';
import { useToolSettings } from './useToolSettings';

interface EditorAreaProps extends RichTextEditorProps {
  /** Shown in place of `content`. Fixed as long as the component lives. */
  shared?: SharedText;
}

/** One text: alone, or shared with others. */
export function EditorArea({ shared, ref, ...props }: EditorAreaProps) {
  const { isDark = false, readOnly = false, disabled = false, simple = false } = props;
  const clic = props.mencionesAlClic ?? (readOnly ? 'abrir' : 'modificador');
  const area = useRef<HTMLDivElement>(null);
  const parts = useEditor({ enableColumns: props.enableColumns, simple, shared });
  const { notice, isLocked } = useContent(parts, props, shared);
  const isEditable = !readOnly && !isLocked;
  useToolSettings(parts, props);
  useUploadSettings(parts.uploads, props);
  useInput(area, parts, simple);
  useImperativeHandle(ref, () => makeHandle(parts), [parts]);
  const mentionCard = useMentionOpener(area, { clic, activo: props.mencionesAlClic !== null });
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears of what happens in the text inside it.
    <div
      ref={area}
      className={classes(styles.area, 'qv-text')}
      data-disabled={disabled || undefined}
      style={{ background: props.fondo ?? props.theme.bg.surface }}
      onFocus={props.onFocus}
      onBlur={props.onBlur}
    >
      {mentionCard}
      {notice && (
        <p role="alert" className={styles.notice}>
          ⚠ {notice}
        </p>
      )}
      <EditableContext value={isEditable}>
        <BlockNoteView
          editor={parts.editor}
          editable={isEditable}
          theme={isDark ? 'dark' : 'light'}
          formattingToolbar={false}
          slashMenu={false}
          emojiPicker={false}
        >
          <SlashMenu editor={parts.editor} simple={simple} />
          <EditorToolbar onAddEntity={props.onAddEntity} onAiRewrite={props.onAiRewrite} />
        </BlockNoteView>
      </EditableContext>
      <UploadList uploads={parts.uploads} />
    </div>
  );
}
