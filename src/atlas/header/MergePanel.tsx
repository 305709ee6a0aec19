import { ArrowRight } from 'lucide-react';
import { useMemo, useState } from 'react';
import { TypeIcon } from '../../entities/TypeIcon';
import { typeLabel } from '../../entities/types';
import { traducir } from '../../i18n';
import { isUnconfirmed, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { SearchField } from '../../ui/SearchField';
import { useAtlasActions, useAtlasData } from '../contexts';
import { entityFound } from '../search';
import styles from './EntityHeader.module.css';
import { MergeTagDialog } from './MergeTagDialog';

interface MergePanelProps {
  entity: KnowledgeEntity;
  /** With whom it is about to become one. */
  target: KnowledgeEntity | null;
  onTarget: (target: KnowledgeEntity | null) => void;
  onClose: () => void;
}

const MOST = 20;

/** Finds the entity that this one becomes a part of. */
export function MergePanel({ entity, target, onTarget, onClose }: MergePanelProps) {
  const { allEntities } = useAtlasData();
  const { onMerge } = useAtlasActions();
  const [search, setSearch] = useState('');
  const targets = useMemo(() => {
    const type = tipoDeEntidad(entity);
    const isFound = entityFound(search);
    const isAlike = (other: KnowledgeEntity) => Number(tipoDeEntidad(other) === type);
    return allEntities
      .filter((other) => other.id !== entity.id && isFound(other))
      .sort((one, other) => isAlike(other) - isAlike(one))
      .slice(0, MOST);
  }, [allEntities, entity, search]);
  return (
    <div className={styles.panel}>
      <h3>{question(entity)}</h3>
      <SearchField
        autoFocus
        clears
        value={search}
        onChange={setSearch}
        label={traducir('Buscar…')}
      />
      <div className={styles.targets}>
        {targets.map((other) => (
          <MergeTargetRow
            key={other.id}
            entity={entity}
            other={other}
            isChosen={other.id === target?.id}
            onChoose={() => onTarget(other)}
          />
        ))}
        {targets.length === 0 && <p>{traducir('Sin resultados')}</p>}
      </div>
      {target && (
        <MergeTagDialog
          source={entity}
          target={target}
          onConfirm={() => {
            void onMerge(entity, target);
            onTarget(null);
            onClose();
          }}
          onCancel={() => onTarget(null)}
        />
      )}
    </div>
  );
}

function question(entity: KnowledgeEntity): string {
  const n = entity.canonical_name;
  return isUnconfirmed(entity)
    ? traducir('¿Cuál es «{{n}}»? Elegí la entidad; su nombre le queda como alias', { n })
    : traducir('Mergear «{{n}}» dentro de… — elegí la etiqueta destino', { n });
}

interface MergeTargetRowProps {
  entity: KnowledgeEntity;
  other: KnowledgeEntity;
  isChosen: boolean;
  onChoose: () => void;
}

function MergeTargetRow({ entity, other, isChosen, onChoose }: MergeTargetRowProps) {
  const [from, to] = [tipoDeEntidad(entity), tipoDeEntidad(other)];
  return (
    <button type="button" className={styles.target} aria-pressed={isChosen} onClick={onChoose}>
      <TypeIcon tipo={to} />
      <span className={styles.targetName}>{other.canonical_name}</span>
      {isUnconfirmed(other) && <small>{traducir('sin confirmar')}</small>}
      {from !== to && (
        <small title={traducir('Al fundirla pasa a ser de este tipo')}>
          {typeLabel(from)} <ArrowRight size={10} aria-hidden="true" /> {typeLabel(to)}
        </small>
      )}
    </button>
  );
}
