import type { ReactNode } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { etiquetasDeTipo, ICONOS_DE_TIPO } from '../../entities/types';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { IconBadge } from '../pieces/IconBadge';
import styles from './EntityHeader.module.css';

interface EntityHeaderProps {
  entity: KnowledgeEntity;
  /** What the page itself offers, such as the export. */
  acciones?: ReactNode;
}

/** Who or what an entity is, and what can be done to it. */
export function EntityHeader({ entity, acciones }: EntityHeaderProps) {
  const type = tipoDeEntidad(entity);
  return (
    <header className={styles.header}>
      <IconBadge Icono={ICONOS_DE_TIPO[type]} color={entityTypeColors[type]} size={36} icono={18} />
      <div className={styles.words}>
        <h2>{entity.canonical_name}</h2>
        <p>{etiquetasDeTipo()[type]}</p>
      </div>
      {acciones}
    </header>
  );
}
