import { ArrowRight, TriangleAlert } from 'lucide-react';
import { AccountsOfBoth } from '../../entities/rename/AccountsOfBoth';
import { entreComillas, traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { MarcoDeModal } from '../../ui/kit';
import styles from './EntityHeader.module.css';

interface MergeTagDialogProps {
  /** The one that goes. */
  source: KnowledgeEntity;
  target: KnowledgeEntity;
  onConfirm: () => void;
  onCancel: () => void;
}

/** Says what merging does before it is done: nobody can take it back. */
export const MergeTagDialog = ({ source, target, onConfirm, onCancel }: MergeTagDialogProps) => (
  <MarcoDeModal
    titulo={traducir('Mergear etiqueta')}
    ancho="lg"
    onCerrar={onCancel}
    pie={{
      confirmar: `${traducir('Mergear en')} ${entreComillas(target.canonical_name)}`,
      onConfirmar: onConfirm,
    }}
  >
    <div className={styles.merge}>
      <p>
        <b>{entreComillas(source.canonical_name)}</b> {traducir('se va a')}{' '}
        <em>{traducir('eliminar')}</em>{' '}
        {traducir('y sus datos, relaciones y menciones se fusionan dentro de')}{' '}
        <b>{entreComillas(target.canonical_name)}</b>.
      </p>
      <p className={styles.names}>
        <s>{source.canonical_name}</s>
        <ArrowRight size={14} aria-hidden="true" />
        <b>{target.canonical_name}</b>
      </p>
      <p className={styles.warning}>
        <TriangleAlert size={14} aria-hidden="true" />
        <span>
          {traducir('Esta acción no se puede deshacer.')}{' '}
          <AccountsOfBoth entity={source} other={target} />
        </span>
      </p>
    </div>
  </MarcoDeModal>
);
