import type { ColsCfg, Dimension } from '../../records/board';
import { compararNombres } from '../../records/names';
import type { ScreenTask } from '../../records/task';
import { type Relacionada, relacionadas } from '../../records/taskRelations';
import { SIN_GRUPO } from '../model/vocabulary';

export interface GrupoDeVista {
  id: string;
  name: string;
  tasks: ScreenTask[];
}

interface Agrupacion {
  /** Ids of those that come first. */
  favoritos?: readonly string[];
  /** Whose group an entity belongs to, where that isn't its own. */
  raizDe?: (entity: Relacionada) => { id: number | string; name: string };
}

/**
 * One group for everybody or everything of a kind that the tasks are about, and a last one for those
 * about none. A task about three people stands in three groups.
 */
export function agruparPorEntidad(
  tasks: readonly ScreenTask[],
  dimension: Dimension,
  { favoritos = [], raizDe = (entity) => entity }: Agrupacion = {},
): GrupoDeVista[] {
  const groups = new Map<string, GrupoDeVista>();
  const none = SIN_GRUPO[dimension];
  for (const task of tasks) {
    const entities = relacionadas(task, dimension).map(raizDe);
    for (const { id, name } of entities.length > 0 ? entities : [none]) {
      const key = String(id);
      const group = groups.get(key) ?? { id: key, name, tasks: [] };
      if (group.tasks.at(-1) !== task) group.tasks.push(task);
      groups.set(key, group);
    }
  }
  const rank = ({ id }: GrupoDeVista) => {
    if (id === none.id) return 2;
    return favoritos.includes(id) ? 0 : 1;
  };
  return [...groups.values()].sort((a, b) => rank(a) - rank(b) || compararGrupos(a, b));
}

/** By name: an order that stays while one works. */
export const compararGrupos = (a: GrupoDeVista, b: GrupoDeVista): number =>
  compararNombres(a.name, b.name);

/** The groups that have a column: those with tasks unless they are switched off, and the fixed ones. */
export function conColumnasFijas(
  groups: readonly GrupoDeVista[],
  entities: readonly { id: number | string; name: string }[],
  { fixed, autoShow }: ColsCfg,
): GrupoDeVista[] {
  const shown = autoShow ? [...groups] : [];
  for (const id of fixed) {
    if (shown.some((group) => group.id === id)) continue;
    const entity = entities.find((each) => String(each.id) === id);
    const group =
      groups.find((each) => each.id === id) ?? (entity && { id, name: entity.name, tasks: [] });
    if (group) shown.push(group);
  }
  return shown;
}
