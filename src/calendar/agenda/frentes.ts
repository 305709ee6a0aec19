import type { EntradaDelPanel } from '../../records/projectPanel';

type Id = string | number;
type Relacionada = Id | { id?: Id };

const LISTAS = ['projects', 'entities', 'tags', 'organizations', 'clients'] as const;
type Relaciones = { [Lista in (typeof LISTAS)[number]]?: readonly Relacionada[] };

interface ConRelaciones {
  id: Id;
  relatedEntities?: Relaciones | null;
  related_entities?: Relaciones | null;
}

export interface GrupoDeTareas<Tarea> {
  /** Null for the tasks that belong nowhere. */
  clave: string | null;
  nombre: string;
  esFrente: boolean;
  id: Id | null;
  tareas: Tarea[];
}

type Descriptor = Omit<GrupoDeTareas<never>, 'tareas'>;

const SIN_GRUPO: Descriptor = { clave: null, nombre: '', esFrente: false, id: null };

/** Tasks by what they are part of, the largest group first and those of no group last. */
export function agruparPorFrente<Tarea extends ConRelaciones>(
  tareas: readonly Tarea[],
  frentes: readonly EntradaDelPanel[],
): GrupoDeTareas<Tarea>[] {
  const groupOf = buscadorDeGrupo(frentes);
  const groups = new Map<string, GrupoDeTareas<Tarea>>();
  for (const tarea of tareas) {
    const descriptor = groupOf(tarea);
    const key = descriptor.clave ?? '';
    const group = groups.get(key) ?? { ...descriptor, tareas: [] };
    group.tareas.push(tarea);
    groups.set(key, group);
  }
  const isLast = ({ clave }: Descriptor) => Number(clave === null);
  return [...groups.values()].sort(
    (a, b) => isLast(a) - isLast(b) || b.tareas.length - a.tareas.length,
  );
}

/** Where two groups claim the same thing a workstream wins, and then the one that comes first. */
function buscadorDeGrupo(
  frentes: readonly EntradaDelPanel[],
): (tarea: ConRelaciones) => Descriptor {
  const byTask = new Map<string, Descriptor>();
  const byEntity = new Map<string, Descriptor>();
  const claim = (map: Map<string, Descriptor>, id: Id, descriptor: Descriptor) => {
    if (!map.has(String(id))) map.set(String(id), descriptor);
  };
  const isPlain = ({ frente }: EntradaDelPanel) => Number(!frente);
  for (const group of [...frentes].sort((a, b) => isPlain(a) - isPlain(b))) {
    const { id, nombre = '', frente } = group;
    const descriptor: Descriptor = {
      clave: String(id),
      nombre: frente?.nombre || nombre,
      esFrente: Boolean(frente),
      id,
    };
    for (const tarea of group.tareas ?? []) claim(byTask, tarea.id, descriptor);
    for (const one of [{ id }, ...(frente?.miembros ?? [])]) claim(byEntity, one.id, descriptor);
  }

  return (tarea) => {
    const own = byTask.get(String(tarea.id));
    if (own) return own;
    const related = tarea.relatedEntities ?? tarea.related_entities ?? {};
    for (const entity of LISTAS.flatMap((lista) => related[lista] ?? [])) {
      const found = byEntity.get(String(typeof entity === 'object' ? entity.id : entity));
      if (found) return found;
    }
    return SIN_GRUPO;
  };
}
