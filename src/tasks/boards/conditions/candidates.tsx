import { useMemo } from 'react';
import { InsigniaDeOrigen } from '../../../entities/InsigniaDeOrigen';
import { ICONOS_DE_TIPO } from '../../../entities/types';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { normalizarTipoDeEntidad } from '../../../records/entity';
import { compararNombres } from '../../../records/names';
import type { ScreenTask } from '../../../records/task';
import { entidadesDeTarea } from '../../../records/taskRelations';
import type { Opcion } from '../../../ui/ListaDeOpciones';
import { Logo } from '../../../ui/Logo';
import { useTheme } from '../../../ui/theme';

/** What a condition can name: the whole atlas, those that most tasks are about first. */
export function useCandidatas(
  entities: readonly KnowledgeEntity[],
  tasks: readonly ScreenTask[],
): Opcion<string>[] {
  const { isDark } = useTheme();
  return useMemo(() => {
    const isMixed = entities.some((entity) => entity.external_source);
    const originOf = ({ external_source: tool }: KnowledgeEntity) => {
      if (tool) return <InsigniaDeOrigen origen={tool} />;
      return isMixed && <DeAca isDark={isDark} />;
    };
    const counts = new Map<string, number>();
    for (const task of tasks) {
      for (const id of entidadesDeTarea(task)) counts.set(id, (counts.get(id) ?? 0) + 1);
    }
    const weightOf = ({ id }: KnowledgeEntity) => counts.get(String(id)) ?? 0;
    return [...entities]
      .sort(
        (a, b) => weightOf(b) - weightOf(a) || compararNombres(a.canonical_name, b.canonical_name),
      )
      .map((entity) => {
        const Icono = ICONOS_DE_TIPO[normalizarTipoDeEntidad(entity.type ?? entity.entity_type)];
        return {
          id: String(entity.id),
          label: entity.canonical_name,
          icon: Icono && <Icono size={13} />,
          count: weightOf(entity) || undefined,
          marca: originOf(entity),
        };
      });
  }, [entities, tasks, isDark]);
}

const DeAca = ({ isDark }: { isDark: boolean }) => (
  <span title={traducir('De Quorvanelle')}>
    <Logo mark dark={isDark} style={{ height: 10 }} />
  </span>
);
