import {
  type CondicionDeTablero,
  caminoPorCondiciones,
  cumpleCondiciones,
  type NodoDeCondicion,
  nuevaHoja,
  nuevoGrupo,
  tipoDeCondicion,
} from '../records/conditions';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../records/entity';
import { normalizarNombre } from '../records/names';
import type { EntradaDelPanel, MiembroDeFrente, PanelDeProyectos } from '../records/projectPanel';
import { LISTA_DE_TIPO, type RelatedEntities, type ScreenTask } from '../records/task';
import { entidadesDeTarea } from '../records/taskRelations';

/** Where tasks are made that have to be about something, to be seen there. */
export interface LugarDeTareas {
  /** What a task made inside it is about, unless it is about something of it already. */
  alNacer: RelatedEntities;
  pasaEntidades: (ids: readonly (number | string)[]) => boolean;
}

/** One project or workstream, to which the tasks screen or the calendar is limited. */
export interface Alcance extends LugarDeTareas {
  clave: string;
  nombre: string;
  condiciones: CondicionDeTablero;
  pasaTarea: (task: Pick<ScreenTask, 'id' | 'related_entities'>) => boolean;
  /** By the title of an event of the calendar. */
  pasaEvento: (title: string | null | undefined) => boolean;
}

const isEntity = ({ id }: { id: number | string }) => Number(id) > 0;

export function armarAlcance(entry: EntradaDelPanel, panel: PanelDeProyectos = {}): Alcance {
  const { frente, nombre = '' } = entry;
  const members = membersOf(entry);
  const condiciones = conditionsOf(entry, members);
  const pasaEntidades = (ids: Iterable<number | string>) =>
    cumpleCondiciones(condiciones, new Set([...ids].map(String)));

  const inside = new Set((entry.tareas ?? []).map(({ id }) => String(id)));
  // Those of all others are looked through only where somebody asks about a task.
  let outside: ReadonlySet<string> | undefined;
  const isOutside = (id: string) => {
    outside ??= tasksBeside(entry, panel);
    return outside.has(id);
  };
  return {
    clave: String(frente?.clave ?? entry.id),
    nombre: frente?.nombre || nombre,
    condiciones,
    alNacer: linksAtBirth(entry, members),
    // The panel has looked closer at where a task belongs than its links tell.
    pasaTarea: (task) =>
      inside.has(String(task.id)) ||
      (!isOutside(String(task.id)) && pasaEntidades(entidadesDeTarea(task))),
    pasaEntidades,
    pasaEvento: eventTest(entry, members, panel),
  };
}

function tasksBeside(entry: EntradaDelPanel, panel: PanelDeProyectos): ReadonlySet<string> {
  const others = [...(panel.proyectos ?? []), ...(panel.abandonados ?? [])].filter(
    ({ id }) => String(id) !== String(entry.id),
  );
  const tasks = [...others.flatMap(({ tareas = [] }) => tareas), ...(panel.huerfanas ?? [])];
  return new Set(tasks.map(({ id }) => String(id)));
}

const membersOf = (entry: EntradaDelPanel): MiembroDeFrente[] => {
  const own = { id: entry.id, nombre: entry.nombre, tipo: 'project' };
  return (entry.frente?.miembros?.length ? entry.frente.miembros : [own]).filter(isEntity);
};

/** Any member lets a task in, or a whole group of the workstream's rule; and always its own project. */
function conditionsOf(entry: EntradaDelPanel, members: MiembroDeFrente[]): CondicionDeTablero {
  const typeOf = ({ id, tipo }: MiembroDeFrente) =>
    tipo ?? members.find((member) => String(member.id) === String(id))?.tipo ?? 'project';
  const leaf = (member: MiembroDeFrente) =>
    nuevaHoja(tipoDeCondicion(typeOf(member)), String(member.id));
  const groups = (entry.frente?.regla?.grupos ?? [])
    .map((group) => group.filter(isEntity))
    .filter((group) => group.length > 0);
  const children: NodoDeCondicion[] =
    groups.length > 0
      ? groups.map((group) => nuevoGrupo('all', group.map(leaf)))
      : members.map(leaf);
  const hasOwn = members.some(({ id }) => String(id) === String(entry.id));
  // Without anything to follow, a watchlist asks for its own id, which no task is about.
  if ((isEntity(entry) && !hasOwn) || children.length === 0) {
    children.push(leaf({ id: entry.id, tipo: 'project' }));
  }
  return { raiz: nuevoGrupo('any', children) };
}

function linksAtBirth(entry: EntradaDelPanel, members: MiembroDeFrente[]): RelatedEntities {
  const link = ({ id, nombre = '' }: MiembroDeFrente) => ({ id, name: nombre });
  const own = isEntity(entry) ? [{ id: entry.id, nombre: entry.nombre }] : [];
  const projects = [...own, ...members.filter(({ tipo = 'project' }) => tipo === 'project')];
  if (projects.length > 0) {
    return {
      projects: [...new Map(projects.map((each) => [String(each.id), link(each)])).values()],
    };
  }
  const [first] = members;
  return first ? { [LISTA_DE_TIPO[normalizarTipoDeEntidad(first.tipo)]]: [link(first)] } : {};
}

const words = (text: string | null | undefined) =>
  normalizarNombre(text)
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();

type Catalogue = readonly { nombre?: string }[];

/** The names of a list by each word in them, once: every card of the panel looks for its own among thousands. */
const namesByWord = new WeakMap<Catalogue, ReadonlyMap<string, readonly string[]>>();

function namesWith(word: string, catalogue: Catalogue): readonly string[] {
  const known = namesByWord.get(catalogue) ?? byWord(catalogue);
  namesByWord.set(catalogue, known);
  return known.get(word) ?? [];
}

function byWord(catalogue: Catalogue): ReadonlyMap<string, readonly string[]> {
  const names = new Map<string, string[]>();
  for (const name of new Set(catalogue.map(({ nombre }) => words(nombre)))) {
    for (const word of new Set(name.split(' '))) {
      const others = names.get(word);
      if (others) others.push(name);
      else names.set(word, [name]);
    }
  }
  return names;
}

function eventTest(
  entry: EntradaDelPanel,
  members: MiembroDeFrente[],
  { catalogo = [] }: PanelDeProyectos,
): Alcance['pasaEvento'] {
  const { frente, criterio_eventos: rule } = entry;
  const hasGroups = Boolean(frente?.regla?.grupos?.length);
  const own = rule?.nombres ?? (hasGroups ? [] : members.map(({ nombre }) => nombre));
  const called = [...own, frente?.nombre, entry.nombre].map(words);
  const names = [...new Set(called)].filter((name) => name.length >= 3);
  // "Portal Clientes" isn't "Portal".
  const longer = names
    .flatMap((name) =>
      namesWith(name.split(' ')[0] ?? '', catalogo).filter((other) =>
        ` ${other} `.includes(` ${name} `),
      ),
    )
    .filter((other) => !names.includes(other));
  const series = new Set((rule?.series ?? []).map(words));
  return (title) => {
    const text = words(title);
    const rest = longer.reduce((left, other) => left.replace(` ${other} `, ' '), ` ${text} `);
    return (
      names.some((name) => rest.includes(` ${name} `)) || (text.length >= 4 && series.has(text))
    );
  };
}

/** An own board with conditions. Without what they ask for, tasks are made in it as anywhere. */
export function lugarDelTablero(
  condiciones: CondicionDeTablero,
  entidades: readonly KnowledgeEntity[],
): LugarDeTareas {
  const known = new Map(entidades.map((entity) => [String(entity.id), entity]));
  const alNacer: RelatedEntities = {};
  for (const { id, canonical_name: name, type } of caminoPorCondiciones(condiciones, known) ?? []) {
    const list = LISTA_DE_TIPO[normalizarTipoDeEntidad(type)];
    alNacer[list] = [...(alNacer[list] ?? []), { id, name }];
  }
  const pasaEntidades: LugarDeTareas['pasaEntidades'] = (ids) =>
    cumpleCondiciones(condiciones, new Set(ids.map(String)));
  return { alNacer, pasaEntidades };
}

/** The links of a new task, with those of its place where it is about nothing of it. */
export function entidadesAlNacer(
  alcance: LugarDeTareas | null | undefined,
  links: RelatedEntities,
): RelatedEntities {
  if (!alcance || alcance.pasaEntidades([...entidadesDeTarea({ related_entities: links })])) {
    return links;
  }
  const complete = { ...links };
  for (const list of Object.values(LISTA_DE_TIPO)) {
    const known = new Set(
      (links[list] ?? []).map((item) => typeof item === 'object' && String(item.id)),
    );
    const added = (alcance.alNacer[list] ?? []).filter(
      (item) => typeof item === 'object' && !known.has(String(item.id)),
    );
    if (added.length > 0) complete[list] = [...(links[list] ?? []), ...added];
  }
  return complete;
}
