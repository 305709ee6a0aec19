import type { EntityRelation } from '../../records/atlas';
import type { ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';

/** Projects with those that belong to them, by their ids as texts. */
export interface Familias {
  /** The project at the top, over however many others; of one that stands alone, itself. */
  raizDe: (id: string) => string;
  /** How far below the top it is. */
  profundidadDe: (id: string) => number;
  /** Everything below a project at the top. */
  subproyectosDe: (raiz: string) => string[];
}

/** Any relation from one project to another makes the first a part of the second. */
export function familiasDeProyectos(
  projects: ReadonlySet<string>,
  relations: readonly Pick<EntityRelation, 'from_entity_id' | 'to_entity_id'>[],
): Familias {
  const parents = new Map<string, string>();
  for (const { from_entity_id: from, to_entity_id: to } of relations) {
    const [child, parent] = [String(from), String(to)];
    if (projects.has(child) && projects.has(parent)) parents.set(child, parent);
  }

  /** Up to the top, or once around where projects belong to each other. */
  function walk(id: string): { raiz: string; profundidad: number } {
    const passed = new Set([id]);
    let at = id;
    for (;;) {
      const parent = parents.get(at);
      if (parent === undefined) return { raiz: at, profundidad: passed.size - 1 };
      if (passed.has(parent)) return { raiz: parent, profundidad: passed.size - 1 };
      passed.add(parent);
      at = parent;
    }
  }
  return {
    raizDe: (id) => walk(id).raiz,
    profundidadDe: (id) => walk(id).profundidad,
    subproyectosDe: (raiz) =>
      [...parents.keys()].filter((id) => id !== raiz && walk(id).raiz === raiz),
  };
}

/** Each task under the deepest of its projects, the project at the top first; without empty parts. */
export function porSubproyecto(
  tasks: readonly ScreenTask[],
  raiz: string,
  { raizDe, profundidadDe, subproyectosDe }: Familias,
): { id: string; tasks: ScreenTask[] }[] {
  const parts = [raiz, ...subproyectosDe(raiz)].map((id) => ({ id, tasks: [] as ScreenTask[] }));
  for (const task of tasks) {
    const [deepest = raiz] = relacionadas(task, 'proyecto')
      .map(({ id }) => String(id))
      .filter((id) => raizDe(id) === raiz)
      .sort((a, b) => profundidadDe(b) - profundidadDe(a));
    parts.find(({ id }) => id === deepest)?.tasks.push(task);
  }
  return parts.filter((part) => part.tasks.length > 0);
}
