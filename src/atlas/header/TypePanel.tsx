import { useState } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { ICONOS_DE_TIPO, typeLabel } from '../../entities/types';
import { traducir } from '../../i18n';
import { type EntityTypeKey, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { Spinner } from '../../ui/Spinner';
import { useAtlasActions } from '../contexts';
import styles from './EntityHeader.module.css';

/** Themes come by themselves: nothing becomes one. */
export const CHANGEABLE_TYPES = ['person', 'organization', 'project', 'entity'] as const;

interface TypePanelProps {
  entity: KnowledgeEntity;
  onClose: () => void;
}

export function TypePanel({ entity, onClose }: TypePanelProps) {
  const { onCambiarTipo } = useAtlasActions();
  const [applying, setApplying] = useState<EntityTypeKey | null>(null);
  const now = tipoDeEntidad(entity);

  async function apply(type: EntityTypeKey) {
    setApplying(type);
    if (await onCambiarTipo(entity, type)) onClose();
    else setApplying(null);
  }
  return (
    <div className={styles.panel}>
      <h3>{traducir('¿Qué es «{{n}}»?', { n: entity.canonical_name })}</h3>
      <div className={styles.choices}>
        {CHANGEABLE_TYPES.filter((type) => type !== now).map((type) => {
          const Icono = ICONOS_DE_TIPO[type];
          return (
            <button
              key={type}
              type="button"
              className={styles.choice}
              disabled={applying !== null}
              onClick={() => void apply(type)}
            >
              {applying === type ? (
                <Spinner size="xs" color="current" />
              ) : (
                <Icono size={13} style={{ color: entityTypeColors[type] }} aria-hidden="true" />
              )}
              {typeLabel(type)}
            </button>
          );
        })}
      </div>
      <p>
        {now === 'person'
          ? traducir(
              'Sus tareas pasan al grupo del tipo nuevo, y deja de ser responsable de las que tenía.',
            )
          : traducir('Sus tareas pasan al grupo del tipo nuevo.')}
      </p>
    </div>
  );
}
