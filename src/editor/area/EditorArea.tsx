import { type FocusEvent, useEffect, useImperativeHandle, useRef } from 'react';
import { useMentionOpener } from '../../entities/useMentionOpener';
import { traducir } from '../../i18n';
import { classes } from '../../ui/classes';
import { useDiagramCode } from '../diagram/useDiagramCode';
import { useInput } from '../input/useInput';
import type { SharedText } from '../together/types';
import { ToolbarContext } from '../toolbar/EditorToolbar';
import type { RichTextEditorProps } from '../types';
import { UploadList } from '../uploads/UploadList';
import { useUploadSettings } from '../uploads/useUploadSettings';
import styles from './EditorArea.module.css';
import { EditorView } from './EditorView';
import { makeHandle } from './handle';
import { keepPictureRoom } from './pictureRoom';
import { SelectionStats } from './SelectionStats';
import { useContent } from './useContent';
import { useCroppedImages } from './useCroppedImages';
import { useEditor } from './useEditor';
import { useReturn } from './useReturn';
import { useToolSettings } from './useToolSettings';

interface EditorAreaProps extends RichTextEditorProps {
  /** Shown in place of `content`. Fixed as long as the component lives. */
  shared?: SharedText;
}

/** One text: alone, or shared with others. */
export function EditorArea({ shared, ref, ...props }: EditorAreaProps) {
  const { isDark = false, readOnly = false, disabled = false, simple = false } = props;
  const { onAddEntity, onAiRewrite } = props;
  const clic = props.mencionesAlClic ?? (readOnly ? 'abrir' : 'modificador');
  const area = useRef<HTMLDivElement>(null);
  const parts = useEditor({ enableColumns: props.enableColumns, simple, shared });
  const { notice, isLocked, isReady } = useContent(parts, props, shared);
  const isEditable = !readOnly && !isLocked;
  useReturn(parts.editor, isReady && isEditable);
  useToolSettings(parts, props);
  useUploadSettings(parts.uploads, props);
  useInput(area, parts, simple);
  useCroppedImages(parts.editor, props, isReady && shared !== undefined);
  useDiagramCode(parts.editor, isReady && isEditable && isAlone(shared));
  useEffect(() => (area.current ? keepPictureRoom(area.current) : undefined), []);
  const { label = traducir('Texto') } = props;
  useEffect(() => parts.editor.domElement?.setAttribute('aria-label', label), [parts, label]);
  useImperativeHandle(ref, () => makeHandle(parts), [parts]);
  const mentionCard = useMentionOpener(area, { clic, activo: props.mencionesAlClic !== null });
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears of what happens in the text inside it.
    <div
      ref={area}
      className={classes(styles.area, 'qv-text')}
      data-disabled={disabled || undefined}
      data-simple={simple || undefined}
      data-workspace={props.workspaceId ?? undefined}
      style={{ background: props.fondo ?? props.theme.bg.surface }}
      onFocus={(event) => isFromOutside(event) && props.onFocus?.()}
      onBlur={(event) => isFromOutside(event) && props.onBlur?.()}
    >
      {mentionCard}
      {notice && (
        <p role="alert" className={styles.notice}>
          ⚠ {notice}
        </p>
      )}
      <ToolbarContext value={{ onAddEntity, onAiRewrite }}>
        <EditorView
          editor={parts.editor}
          noteDate={props.noteDate}
          isEditable={isEditable}
          isDark={isDark}
          simple={simple}
        />
      </ToolbarContext>
      {props.showSelectionStats && <SelectionStats editor={parts.editor} area={area} />}
      <UploadList uploads={parts.uploads} />
    </div>
  );
}

/** The focus comes from outside of the area, or goes there. */
const isFromOutside = ({ currentTarget, relatedTarget }: FocusEvent) =>
  !currentTarget.contains(relatedTarget);

/** Two people who changed the same block on opening would double it. */
const isAlone = (shared: SharedText | undefined) =>
  (shared?.options.provider?.awareness?.getStates().size ?? 1) <= 1;
