import { Shapes } from 'lucide-react';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { RowId } from '../../backend/events';
import { CANVASES, DOCUMENTS, useRows } from '../../backend/lists';
import { useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { MoveItemDialog } from '../../items/folder';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import { direccionSegura } from '../../platform/safeAddress';
import type { Canvas, CanvasRef } from '../../records/canvas';
import {
  ConfirmarAccionModal,
  EstadoVacio,
  mostrarError,
  TrashDialog,
  useEsAngosto,
} from '../../ui/kit';
import { useGoneFor } from '../../ui/useGoneFor';
import { CanvasPane } from '../CanvasPane';
import { useCanvasChanges } from '../useCanvasChanges';
import { CanvasList } from './CanvasList';
import styles from './CanvasScreen.module.css';
import { openBefore, useKeptOpen } from './openBefore';

export interface CanvasScreenProps {
  workspaceId: string;
  /** The section is the one that people see. */
  isActive: boolean;
  /** To be opened once the list has it. */
  initialCanvasId: RowId | null;
  onInitialCanvasConsumed: () => void;
  onNavigateToDocument: (id: RowId) => void;
  onNavigateToRecap: (id: RowId) => void;
  onNavigateToCanvas: (id: RowId) => void;
  onNavigateToFile: (ref: CanvasRef) => void;
}

/** What lies over the section. */
type Dialog =
  { what: 'move'; canvas: Canvas } | { what: 'remove'; canvases: Canvas[] } | { what: 'trash' };

export function CanvasScreen({
  workspaceId,
  isActive,
  initialCanvasId,
  onInitialCanvasConsumed,
  ...navigate
}: CanvasScreenProps) {
  const list = useRows(CANVASES, workspaceId);
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const changes = useCanvasChanges(workspaceId);
  const mayWrite = useMayIn(workspaceId, 'write');
  const [open, setOpen] = useState<{ id: number; isNew?: boolean } | null>(null);
  const openId = open?.id ?? null;
  const [before, setBefore] = useState(() => openBefore(workspaceId));
  useKeptOpen(workspaceId, openId);
  const [dialog, setDialog] = useState<Dialog | null>(null);
  const close = () => setDialog(null);
  const frame = useRef<HTMLDivElement>(null);
  const isNarrow = useEsAngosto(frame);
  useReportOpenItem('canvas', openId);
  useCloseItemOnNav('canvas', () => setOpen(null));
  const row = list.rows.find(({ id }) => id === openId);

  const takeInitial = useEffectEvent(() => {
    const wanted = list.rows.find(({ id }) => String(id) === String(initialCanvasId ?? before));
    if (list.rows.length > 0) setBefore(null);
    if (!wanted) return;
    setOpen({ id: wanted.id });
    if (initialCanvasId !== null) onInitialCanvasConsumed();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list may bring it later.
  useEffect(() => takeInitial(), [initialCanvasId, list.rows]);

  const isRead = !list.isPending && !list.isError && !list.isFetching;
  useGoneFor(initialCanvasId !== null && isRead, () => {
    onInitialCanvasConsumed();
    mostrarError(traducir('Ese canvas ya no existe, o no podés verlo acá.'));
  });

  const { onNavigateToDocument, onNavigateToRecap, onNavigateToCanvas, onNavigateToFile } =
    navigate;
  const { openOutside } = useStoredFiles(workspaceId);
  const openRef = useCallback(
    (ref: CanvasRef) => {
      if (ref.refType === 'document') return onNavigateToDocument(ref.id);
      if (ref.refType === 'recap') return onNavigateToRecap(ref.id);
      if (ref.refType === 'canvas') return onNavigateToCanvas(ref.id);
      // It comes out of a scene, which anybody may have drawn.
      const { url = '', title, mime } = ref;
      if (!direccionSegura(url)) return onNavigateToFile(ref);
      void openOutside({ file_url: url, file_name: title, mime_type: mime });
    },
    [onNavigateToDocument, onNavigateToRecap, onNavigateToCanvas, onNavigateToFile, openOutside],
  );

  const create = async () => {
    const made = await changes.create();
    if (made) setOpen({ id: made.id, isNew: true });
  };
  const remove = async (canvases: Canvas[]) => {
    close();
    if (canvases.some(({ id }) => id === openId)) setOpen(null);
    await changes.remove(canvases);
  };

  return (
    <div ref={frame} className={styles.frame}>
      <CanvasList
        workspaceId={workspaceId}
        list={list}
        documents={documents}
        openId={openId}
        changes={changes}
        isNarrow={isNarrow}
        onOpen={(id) => setOpen({ id })}
        onCreate={create}
        onMove={(canvas) => setDialog({ what: 'move', canvas })}
        onRemove={(canvases) => setDialog({ what: 'remove', canvases })}
        onTrash={() => setDialog({ what: 'trash' })}
      />
      <div className={styles.content}>
        {open === null && list.estado === 'vacio' ? (
          <EstadoVacio
            icon={<Shapes size={28} strokeWidth={1.5} aria-hidden="true" />}
            title={traducir('Sin canvas todavía')}
            subtitle={traducir(
              'Un lienzo infinito para pensar en el espacio: cajas, flechas y notas.',
            )}
            action={mayWrite ? { label: traducir('Nuevo canvas'), onClick: create } : null}
          />
        ) : open === null ? (
          <EstadoVacio
            icon={<Shapes size={28} strokeWidth={1.5} aria-hidden="true" />}
            title={traducir('Seleccioná un canvas')}
            subtitle={
              mayWrite
                ? traducir('Elegí un canvas de la lista para empezar a editarlo.')
                : traducir('Elegí un canvas de la lista para verlo.')
            }
          />
        ) : (
          <CanvasPane
            compact
            key={open.id}
            {...open}
            workspaceId={workspaceId}
            isActive={isActive}
            onOpenRef={openRef}
            onBack={isNarrow ? () => setOpen(null) : undefined}
            onCopied={({ id }) => setOpen({ id })}
            onDelete={() => row && setDialog({ what: 'remove', canvases: [row] })}
          />
        )}
      </div>
      {dialog?.what === 'move' && (
        <MoveItemDialog
          item={{ ...dialog.canvas, type: 'canvas' }}
          documents={documents}
          onClose={close}
          onMover={(parent) => {
            close();
            void changes.move(dialog.canvas, parent === null ? null : Number(parent));
          }}
        />
      )}
      {dialog?.what === 'remove' && (
        <ConfirmRemoval canvases={dialog.canvases} onConfirm={remove} onCancel={close} />
      )}
      <TrashDialog
        isOpen={dialog?.what === 'trash'}
        onClose={close}
        workspaceId={workspaceId}
        mayWrite={mayWrite}
      />
    </div>
  );
}

interface ConfirmRemovalProps {
  canvases: Canvas[];
  onConfirm: (canvases: Canvas[]) => unknown;
  onCancel: () => void;
}

function ConfirmRemoval({ canvases, onConfirm, onCancel }: ConfirmRemovalProps) {
  const [only, ...others] = canvases;
  const texts =
    others.length === 0
      ? {
          title: traducir('¿Eliminar canvas?'),
          message: traducir('Se moverá a la papelera. Podés restaurarlo después.'),
          itemName: only?.name || traducir('Sin título'),
        }
      : {
          title: traducir('Eliminar canvas'),
          message: traducir('Se moverán a la papelera. Podés restaurarlos después.'),
          itemName: traducir('{{n}} canvas seleccionados', { n: canvases.length }),
        };
  return (
    <ConfirmarAccionModal
      isOpen
      {...texts}
      onCancel={onCancel}
      onConfirm={() => onConfirm(canvases)}
    />
  );
}
