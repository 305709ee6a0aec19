import { Blocks } from 'lucide-react';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { useNamesakes } from './useNamesakes';

interface AlsoElsewhereProps {
  entity: KnowledgeEntity;
  className?: string | undefined;
  /** Names the workspaces, and not only in the tooltip. */
  conNombres?: boolean;
}

/** Says that the person's other workspaces have somebody or something of this name, too. */
export function AlsoElsewhere({ entity, className, conNombres = false }: AlsoElsewhereProps) {
  const { otros } = useNamesakes(entity);
  if (otros.length === 0 || entity.es_yo) return null;
  const where = `${traducir('También en')} ${otros.map(({ workspace }) => workspace).join(', ')}`;
  return (
    <span
      className={className}
      title={
        conNombres
          ? traducir('Está con el mismo nombre en otros espacios tuyos: la wiki junta lo de todos.')
          : where
      }
    >
      <Blocks size={12} aria-hidden="true" />
      {conNombres && where}
    </span>
  );
}
