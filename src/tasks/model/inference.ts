import type { Dimension } from '../../records/board';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../../records/entity';
import { namedInTitles } from '../../records/lines/titles';
import { plegar } from '../../records/search';
import type { RelatedEntity, ScreenTask } from '../../records/task';
import { LISTAS_DE_DIMENSION, relacionadas } from '../../records/taskRelations';

/** An entity that the title of a task names, without anybody having linked it. */
type Inferida = RelatedEntity & { name: string; inferred: true };

const DIMENSION_DE_TIPO: Record<string, Dimension> = {
  person: 'persona',
  organization: 'org',
  project: 'proyecto',
};

/**
 * Adds to tasks the people, organizations and projects that their titles name, and the names that
 * entities have by now. It is for what is drawn, grouped and searched: what is saved starts from the
 * task itself. Made once an atlas; a task that needs nothing comes back as it is.
 */
export function enriquecedor(atlas: readonly KnowledgeEntity[]): (task: ScreenTask) => ScreenTask {
  const names = new Map(atlas.map(({ id, canonical_name }) => [String(id), canonical_name]));
  const namedIn = namedInTitles(atlas);
  const enriched = new WeakMap<ScreenTask, ScreenTask>();
  return (task) => {
    const known = enriched.get(task);
    if (known) return known;
    const result = withNamed(withFreshNames(task, names), namedIn);
    enriched.set(task, result);
    return result;
  };
}

function withNamed(task: ScreenTask, namedIn: (title: string) => KnowledgeEntity[]): ScreenTask {
  const lists = { ...task.related_entities };
  let isRicher = false;
  for (const { id, canonical_name, type, entity_type } of new Set(namedIn(task.title))) {
    const dimension = DIMENSION_DE_TIPO[normalizarTipoDeEntidad(type ?? entity_type)];
    if (!dimension) continue;
    const entity: Inferida = { id, name: canonical_name, inferred: true };
    const isThere = relacionadas({ related_entities: lists }, dimension).some(
      ({ id, name }) => String(id) === String(entity.id) || plegar(name) === plegar(entity.name),
    );
    if (isThere) continue;
    const [list] = LISTAS_DE_DIMENSION[dimension];
    lists[list] = [...(lists[list] ?? []), entity];
    isRicher = true;
  }
  return isRicher ? { ...task, related_entities: lists } : task;
}

function withFreshNames(task: ScreenTask, names: Map<string, string>): ScreenTask {
  const lists = { ...task.related_entities };
  let isFresher = false;
  for (const list of Object.values(LISTAS_DE_DIMENSION).flat()) {
    lists[list] = lists[list]?.map((item) => {
      const name = typeof item === 'object' ? names.get(String(item.id)) : undefined;
      if (typeof item !== 'object' || !name || name === item.name) return item;
      isFresher = true;
      return { ...item, name };
    });
  }
  return isFresher ? { ...task, related_entities: lists } : task;
}
