/*
 * Shows one canvas with its title bar, its place among the documents and its board. The canvas is
 * read by id, and a plain bar with a loading or error state stands in until it is there. Once
 * open, the pane merges what was read with the changes made here and with the row of the list, and
 * from that derives the name, the place and the rights. The editor reports its save state upwards,
 * which feeds both the status pill and the check whether the canvas is gone; a canvas that is gone
 * loses its controls.
 */
import { ArrowLeft, CopyPlus, Trash2 } from 'lucide-react';
import { useCallback, useState } from 'react';
import { CANVASES, DOCUMENTS, useRows } from '../backend/lists';
import type { SaveState } from '../backend/typedText';
import { sendWindowEvent } from '../backend/windowEvents';
import { useMayIn } from '../backend/workspace';
import { traducir } from '../i18n';
import { ParentDocPicker } from '../items/folder';
import {
  Breadcrumbs,
  EditableTitleBar,
  SaveStatusPill,
  useTitleEditing,
  useTypedTitle,
} from '../items/header';
import type { ItemPaneProps } from '../items/panes';
import { PresenciaAvatares } from '../items/presence';
import type { Canvas, CanvasRef } from '../records/canvas';
import { documentTree } from '../records/documentTree';
import { IconButton } from '../ui/Button';
import { NoSePudoLeer } from '../ui/kit';
import { CanvasEditor, LoadingCanvas } from './board/CanvasEditor';
import styles from './CanvasPane.module.css';
import { openReference } from './openReference';
import { useCanvas } from './scene/useCanvas';
import { useCanvasChanges } from './useCanvasChanges';
import { useIsGone } from './useIsGone';

interface CanvasPaneProps extends ItemPaneProps {
  /** How a card of the board opens what it stands for. */
  onOpenRef?: (ref: CanvasRef) => void;
  /** A copy was made. */
  onCopied?: (copy: Canvas) => void;
  /** Leads to the list, where that isn't beside it. */
  onBack?: (() => void) | undefined;
  /**
   * Also decides how the name is saved: while it is typed if set, otherwise on leaving the field.
   */
  compact?: boolean;
  /** It was just made, and has no name yet. */
  isNew?: boolean;
}

/** An open canvas, in its section or in a tab of another one. */
export function CanvasPane({ id, workspaceId, ...pane }: CanvasPaneProps) {
  // Panes pass ids as text, while canvases have numbers, hence the conversion here and in the
  // search below.
  const { canvas, isError, error, refetch } = useCanvas(Number(id));
  // The list has its newest name and place. One that others shared isn't there.
  const row = useRows(CANVASES, workspaceId).rows.find((one) => one.id === Number(id));
  // Tested before the error, so that a canvas already read stays on screen even if a later read
  // fails.
  if (canvas) return <OpenCanvas {...pane} canvas={canvas} row={row} workspaceId={workspaceId} />;
  const texto = traducir('No pudimos abrir este canvas');
  return (
    <div className={styles.pane}>
      <EditableTitleBar
        title={row?.name || 'Canvas'}
        compact={pane.compact}
        leadingSlot={<BackToList onBack={pane.onBack} />}
      />
      {isError ? (
        <div className={styles.unread}>
          <NoSePudoLeer grande onReintentar={refetch} texto={texto} error={error} />
        </div>
      ) : (
        <LoadingCanvas />
      )}
    </div>
  );
}

/**
 * Without `onBack` this yields undefined, and React renders nothing.
 */
const BackToList = ({ onBack }: Pick<CanvasPaneProps, 'onBack'>) =>
  onBack && (
    <IconButton label={traducir('Volver al listado')} size="sm" onClick={onBack}>
      <ArrowLeft size={16} />
    </IconButton>
  );

function OpenCanvas({
  canvas: opened,
  row,
  workspaceId,
  isActive,
  onDelete,
  onOpenRef = openReference,
  onCopied,
  onBack,
  compact = false,
  isNew = false,
}: Omit<CanvasPaneProps, 'id'> & { canvas: Canvas; row: Canvas | undefined }) {
  // Holds the name and place saved from this pane. A canvas that isn't in the list has no row to
  // bring them, and would go on showing the old ones.
  const [changed, setChanged] = useState<Partial<Canvas>>({});
  // Later spreads win: what was read, then what was changed here, then the list's row. The content
  // is taken from the opened canvas again, whatever the row holds.
  const canvas = { ...opened, ...changed, ...row, content: opened.content };
  const name = canvas.name || traducir('Sin título');
  const mayWrite = useMayIn(canvas.workspace_id, 'write');
  const [saveState, setSaveState] = useState<SaveState>('idle');
  const isGone = useIsGone(opened.id, row !== undefined, saveState);
  // A shared canvas goes by its own permission, which outranks the right in the workspace:
  // anything but `edit` makes it read-only, even for someone who may write there.
  const canEdit = canvas.shared_permission ? canvas.shared_permission === 'edit' : mayWrite;
  const changes = useCanvasChanges(workspaceId);

  const rename = async (wanted: string) => {
    const isDone = await changes.rename(canvas, wanted);
    // Noted only once the rename has succeeded, so a failed one leaves the old name. The result is
    // passed on, because the title's hooks need to know it.
    if (isDone) setChanged((before) => ({ ...before, name: wanted }));
    return isDone;
  };
  const title = useCanvasTitle(canvas.id, name, rename, { isTyped: compact, isNew });
  const duplicate = async () => {
    const copy = await changes.duplicate(canvas);
    // A failed copy returns nothing, and then nobody is told of one.
    if (copy) onCopied?.(copy);
  };
  // The title's handlers are spread only for someone who can edit a canvas that still exists;
  // otherwise the bar gets the bare name. The editor receives `opened` instead of the merged
  // canvas, which is a new object on each render, and it leaves the focus alone while the title is
  // being edited.
  return (
    <div className={styles.pane}>
      <EditableTitleBar
        {...(canEdit && !isGone ? title : {})}
        title={name}
        compact={compact}
        leadingSlot={<BackToList onBack={onBack} />}
        additionalControls={
          <>
            <PresenciaAvatares presenceKey={`canvas-${canvas.id}`} />
            {!isGone && <SaveStatusPill state={saveState} variant={compact ? 'compact' : 'full'} />}
            {mayWrite && !canvas.shared && !isGone && (
              <>
                <IconButton label={traducir('Duplicar canvas')} onClick={duplicate}>
                  <CopyPlus size={15} />
                </IconButton>
                <IconButton label={traducir('Eliminar canvas')} onClick={onDelete}>
                  <Trash2 size={15} />
                </IconButton>
              </>
            )}
          </>
        }
      />
      <Place
        canvas={canvas}
        workspaceId={workspaceId}
        onMove={
          mayWrite && !canvas.shared && !isGone
            ? async (parent) => {
                // The new parent is noted after the move has succeeded. Null means that it lies in
                // no document.
                if (await changes.move(canvas, parent)) {
                  setChanged((before) => ({ ...before, parent_document_id: parent }));
                }
              }
            : undefined
        }
      />
      {isGone && (
        <p role="status" className={styles.gone}>
          {traducir(
            'Este canvas ya no está: lo eliminaron, o ya no lo comparten con vos. Si vuelve, aparece con lo que dibujaste.',
          )}
        </p>
      )}
      <CanvasEditor
        onSaveStateChange={setSaveState}
        takesFocus={!title.isEditing}
        canvas={opened}
        workspaceId={workspaceId}
        canEdit={canEdit}
        isGone={isGone}
        isActive={isActive}
        onOpenRef={onOpenRef}
      />
    </div>
  );
}

/**
 * How long `useTypedTitle` is told to wait before it saves, in milliseconds.
 */
const TITLE_MS = 400;

/** In its own section a name is saved while it is typed, in a tab of another one on leaving its field. */
function useCanvasTitle(
  id: number,
  name: string,
  rename: (wanted: string) => Promise<boolean>,
  { isTyped, isNew }: { isTyped: boolean; isNew: boolean },
) {
  const save = async (wanted: string) => {
    // `rename` answers false when it fails; the throw turns that into a rejected promise for
    // `useTitleEditing`.
    if (!(await rename(wanted))) throw new Error('Not renamed');
  };
  // Both title hooks run on each render though just one result is used, since hooks can't be
  // called conditionally.
  const onLeaving = useTitleEditing(name, save, { escapeSaves: true });
  const saveTyped = (typed: string) => {
    const wanted = typed.trim();
    // A name that is blank or unchanged after trimming isn't sent: ' Plan ' over 'Plan' saves
    // nothing.
    return wanted && wanted !== name ? rename(wanted) : undefined;
  };
  // `open` is taken out because the rest is spread onto the title bar as props.
  const { open: _, ...whileTyped } = useTypedTitle(`canvas_title_${id}`, name, saveTyped, {
    startsOpen: isTyped && isNew,
    delay: TITLE_MS,
  });
  return isTyped ? whileTyped : onLeaving;
}

interface PlaceProps {
  canvas: Canvas;
  workspaceId: string;
  /**
   * Undefined where the canvas can't be moved, which also hides the picker.
   */
  onMove: ((parent: number | null) => unknown) | undefined;
}

/** The documents that it lies in, with the way to each. */
function Place({ canvas: { parent_document_id: parent }, workspaceId, onMove }: PlaceProps) {
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  // Kept the same between renders by the empty dependencies, as it uses nothing of the component.
  const open = useCallback(
    (documentId: number) => sendWindowEvent('qv:open-document', { documentId }),
    [],
  );
  // The picker deals in text and the canvas in numbers: parent 12 goes in as '12', a chosen '12'
  // comes back as 12, and no choice becomes null.
  return (
    <Breadcrumbs
      background="none"
      ancestors={documentTree(documents).path(parent)}
      onNavigate={open}
      trailing={
        onMove && (
          <ParentDocPicker
            type="canvas"
            iconOnly
            documents={documents}
            value={parent ? String(parent) : ''}
            onChange={(id) => onMove(id ? Number(id) : null)}
          />
        )
      }
    />
  );
}
