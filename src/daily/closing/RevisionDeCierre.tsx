import { CalendarCheck } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { MarcoDeModal } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { formatDayLong } from '../dates';
import { ListaDeRevision } from './ListaDeRevision';
import styles from './RevisionDeCierre.module.css';
import type { Revision } from './revision';
import { useEntradas } from './useEntradas';

interface RevisionDeCierreProps {
  date: string;
  workspaceId: string;
  /** Null while the day is being read. */
  revision: Revision | null;
  onCerrar: () => void;
  /** The dialog is busy until it settles, and stays open where it fails. */
  onConfirmar: (revision: Revision) => Promise<unknown>;
}

/** What a day leaves behind, to be looked through before it is closed. */
export function RevisionDeCierre({
  date,
  workspaceId,
  revision,
  onCerrar,
  onConfirmar,
}: RevisionDeCierreProps) {
  const { entradas, cambios, hayCambios } = useEntradas(revision?.entradas);
  const [isSaving, setSaving] = useState(false);
  const count = entradas.filter(({ selected }) => selected).length;

  async function confirmar() {
    if (!revision) return;
    setSaving(true);
    await onConfirmar({ ...revision, entradas: [...entradas] });
    setSaving(false);
  }
  return (
    <MarcoDeModal
      titulo={`${traducir('Cerrar día —')} ${formatDayLong(date)}`}
      bajada={traducir('Revisá qué guardar y cerrá el día')}
      Icono={CalendarCheck}
      ancho={760}
      conCruz
      sinGuardar={hayCambios}
      onCerrar={onCerrar}
      pie={{
        onConfirmar: () => void confirmar(),
        confirmar: isSaving ? traducir('Guardando...') : traducir('Cerrar día'),
        cargando: isSaving,
        deshabilitado: !revision,
        secundario: revision && (
          <span className={styles.count}>
            {count} {count === 1 ? traducir('item seleccionado') : traducir('items seleccionados')}
          </span>
        ),
      }}
    >
      {revision ? (
        <ListaDeRevision entradas={entradas} cambios={cambios} workspaceId={workspaceId} />
      ) : (
        <p role="status" className={styles.reading}>
          <Spinner size="sm" /> {traducir('Analizando…')}
        </p>
      )}
    </MarcoDeModal>
  );
}
