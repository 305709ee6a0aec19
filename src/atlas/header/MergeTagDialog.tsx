import { ArrowRight, TriangleAlert } from 'lucide-react';
import { traducir } from '../../i18n';
import { MarcoDeModal } from '../../ui/kit';
import styles from './EntityHeader.module.css';

interface MergeTagDialogProps {
  /** The one that goes. */
  sourceName: string;
  targetName: string;
  onConfirm: () => void;
  onCancel: () => void;
}

/** Says what merging does before it is done: nobody can take it back. */
export const MergeTagDialog = ({
  sourceName,
  targetName,
  onConfirm,
  onCancel,
}: MergeTagDialogProps) => (
  <MarcoDeModal
    titulo={traducir('Mergear etiqueta')}
    ancho="lg"
    onCerrar={onCancel}
    pie={{
      confirmar: `${traducir('Mergear en')} «${targetName}»`,
      onConfirmar: onConfirm,
    }}
  >
    <div className={styles.merge}>
      <p>
        <b>«{sourceName}»</b> {traducir('se va a')} <em>{traducir('eliminar')}</em>{' '}
        {traducir('y sus datos, relaciones y menciones se fusionan dentro de')}{' '}
        <b>«{targetName}»</b>.
      </p>
      <p className={styles.names}>
        <s>{sourceName}</s>
        <ArrowRight size={14} aria-hidden="true" />
        <b>{targetName}</b>
      </p>
      <p className={styles.warning}>
        <TriangleAlert size={14} aria-hidden="true" />
        {traducir('Esta acción no se puede deshacer.')}
      </p>
    </div>
  </MarcoDeModal>
);
