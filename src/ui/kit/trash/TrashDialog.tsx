import { AudioLines, Bookmark, FileText, RotateCcw, Shapes, Tag, Trash2 } from 'lucide-react';
import { useState } from 'react';
import type { TrashType } from '../../../backend/calls/trash';
import { escribirFecha, traducir } from '../../../i18n';
import type { ToldOfMerge } from '../../../records/entity';
import { Button, IconButton } from '../../Button';
import { RowName } from '../../rowName';
import { Spinner } from '../../Spinner';
import { ConfirmarAccionModal } from '../dialogs/ConfirmarAccionModal';
import { DialogoDeConfirmacion } from '../dialogs/DialogoDeConfirmacion';
import { MarcoDeModal } from '../dialogs/MarcoDeModal';
import { EstadoVacio } from '../EstadoVacio';
import { NoSePudoLeer } from '../reading/NoSePudoLeer';
import styles from './TrashDialog.module.css';
import { type TrashRow, useTrash } from './useTrash';

interface TrashDialogProps {
  isOpen: boolean;
  onClose: () => void;
  workspaceId: string | null | undefined;
  /** Who only reads sees what is there, and changes nothing. */
  mayWrite?: boolean;
  /** "entidades" shows the trash of the Atlas, in place of what the other sections deleted. */
  modo?: 'entidades';
  /** Says who sees more where one of them becomes a part of another. */
  quienesVen?: (told: ToldOfMerge) => string;
}

/** What was deleted in a workspace, to be restored or to go for good. */
export function TrashDialog({ isOpen, workspaceId, ...dialog }: TrashDialogProps) {
  return isOpen && workspaceId ? <Dialogo {...dialog} workspaceId={workspaceId} /> : null;
}

const OF_SECTIONS: readonly TrashType[] = ['document', 'canvas', 'meeting', 'clip'];
const OF_ATLAS: readonly TrashType[] = ['entity'];

function Dialogo({
  onClose,
  workspaceId,
  modo,
  quienesVen,
  mayWrite = true,
}: Omit<TrashDialogProps, 'isOpen'> & { workspaceId: string }) {
  const trash = useTrash(workspaceId, modo === 'entidades' ? OF_ATLAS : OF_SECTIONS);
  const [leaving, setLeaving] = useState<TrashRow | null>(null);
  return (
    <MarcoDeModal
      onCerrar={onClose}
      Icono={Trash2}
      titulo={traducir('Papelera')}
      bajada={traducir('Lo que restaures vuelve a su lugar.')}
      ancho="lg"
      pie={{}}
    >
      <div className={styles.contents}>
        {trash.failed && (
          <NoSePudoLeer
            grande
            texto={traducir('No se pudo leer la papelera')}
            onReintentar={trash.retry}
          />
        )}
        {!trash.failed && !trash.rows && <Spinner label={traducir('Cargando…')} />}
        {trash.rows?.length === 0 && (
          <EstadoVacio icon={<Trash2 size={28} />} title={traducir('La papelera está vacía')} />
        )}
        {trash.rows && trash.rows.length > 0 && (
          <ul className={styles.list}>
            {trash.rows.map((row) => (
              <Row
                key={`${row.type}${row.id}`}
                row={row}
                busy={row === trash.busy}
                disabled={trash.busy !== null}
                mayWrite={mayWrite}
                onRestore={() => trash.restore(row)}
                onPurge={() => setLeaving(row)}
              />
            ))}
          </ul>
        )}
      </div>
      {trash.asking && (
        <DialogoDeConfirmacion
          isOpen
          title={traducir('Otra etiqueta tiene ese nombre')}
          message={[traducir('Las dos se juntan en una.'), quienesVen?.(trash.asking.told)]
            .filter(Boolean)
            .join(' ')}
          confirmLabel={traducir('Restaurar')}
          onCancel={trash.forget}
          onConfirm={() => trash.asking && trash.restore(trash.asking.row, trash.asking.told)}
        />
      )}
      <ConfirmarAccionModal
        isOpen={leaving !== null}
        title={traducir('¿Eliminar para siempre?')}
        message={traducir('Esta acción no se puede deshacer.')}
        itemName={leaving?.name || traducir('Sin título')}
        childCount={leaving?.contains}
        childLabel={adentro(leaving?.contains)}
        onCancel={() => setLeaving(null)}
        onConfirm={async () => {
          if (leaving) await trash.purge(leaving);
          setLeaving(null);
        }}
      />
    </MarcoDeModal>
  );
}

interface RowProps {
  row: TrashRow;
  busy: boolean;
  disabled: boolean;
  mayWrite: boolean;
  onRestore: () => void;
  onPurge: () => void;
}

function Row({ row, busy, disabled, mayWrite, onRestore, onPurge }: RowProps) {
  const { Icono, label } = KINDS[row.type]();
  const name = row.name || traducir('Sin título');
  const deleted = escribirFecha(row.deleted_at, { day: 'numeric', month: 'short' });
  const details = [label, deleted];
  if (row.contains) details.push(`${row.contains} ${adentro(row.contains)}`);
  return (
    <RowName value={name}>
      <li className={styles.row}>
        <Icono size={16} aria-hidden="true" />
        <div className={styles.texts}>
          <strong title={name}>{name}</strong>
          <span>{details.join(' · ')}</span>
        </div>
        {mayWrite && (
          <>
            <Button
              size="sm"
              icon={<RotateCcw size={13} />}
              busy={busy}
              disabled={disabled && !busy}
              onClick={onRestore}
            >
              {traducir('Restaurar')}
            </Button>
            <IconButton
              label={traducir('Eliminar para siempre')}
              size="sm"
              disabled={disabled}
              onClick={onPurge}
            >
              <Trash2 size={14} />
            </IconButton>
          </>
        )}
      </li>
    </RowName>
  );
}

const adentro = (count?: number) =>
  count === 1 ? traducir('documento adentro') : traducir('documentos adentro');

const KINDS = {
  document: () => ({ Icono: FileText, label: traducir('Documento') }),
  meeting: () => ({ Icono: AudioLines, label: traducir('Recap') }),
  canvas: () => ({ Icono: Shapes, label: traducir('Canvas') }),
  clip: () => ({ Icono: Bookmark, label: traducir('Clip') }),
  entity: () => ({ Icono: Tag, label: traducir('Etiqueta') }),
};
