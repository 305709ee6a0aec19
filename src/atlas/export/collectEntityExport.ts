/*
 * Reads from the server what the archive of an entity is made of. The entity's own dossier comes
 * first and is required; the article, the connections, the full documents and recaps, and the
 * dossiers of its parts are read through `read`, which turns a failure into null and a name for
 * `onMissing`. `materialOf` replaces the short records of a dossier with full ones, for the entity
 * and for each part under tighter limits. Parts are taken one after another, so `AT_ONCE` bounds
 * the documents and recaps being read.
 */
import { getAtlasPage, getEntityDossier, getEntityInsights } from '../../backend/calls/atlasEntity';
import { getDocument } from '../../backend/calls/documents';
import { getMeeting } from '../../backend/calls/recaps';
import { getEntityTasks } from '../../backend/calls/tasks';
import { leerProvisoriasGuardadas } from '../../backend/provisional';
import { untilAnswered } from '../../backend/untilAnswered';
import { contentAsMarkdown } from '../../editor/stored/contentAsMarkdown';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { currentSummary } from '../../records/recapSummary';
import type { Task } from '../../records/task';
import type { AtlasData } from '../contexts';
import { provisionalTasksOfEntity } from '../entity/provisionalTasks';
import type { Dossier } from '../entity/useDossier';
import { connectionsOf } from '../relations/connections';
import type { EntityExport, Material } from './buildEntityExportZip';

interface Options {
  workspaceId: string;
  data: AtlasData;
  /**
   * Asked anew for each request, as a long export may outlast a token.
   */
  getToken: () => string | null;
  /** Told the name of each thing that couldn't be read. */
  onMissing: (name: string) => void;
}

/** Of itself an entity brings along all that the server lists, of each of its parts the latest. */
const MOST = { meetings: 500, documents: 500 };
/**
 * These limits don't touch tasks, which are read in full for children, too.
 */
const MOST_OF_A_CHILD = { meetings: 15, documents: 20 };
/**
 * Parts beyond this number, in the order of `allEntities`, are left out.
 */
const MOST_CHILDREN = 20;
/** Tasks are read in pages: their descriptions may be long. */
const TASKS_AT_ONCE = 500;
/** Requests under way at a time: there may be hundreds, and others want to be answered, too. */
const AT_ONCE = 4;

/** Reads everything that the workspace holds about an entity and what is part of it. */
export async function collectEntityExport(
  entity: KnowledgeEntity,
  { workspaceId, data, getToken, onMissing }: Options,
): Promise<EntityExport> {
  // Never rejects because of a failed load, so one unreadable document can't end the whole export.
  // Callers have to handle null.
  const read = <Read>(load: () => Promise<Read>, name: string | undefined): Promise<Read | null> =>
    untilAnswered(load).catch((error) => {
      console.error('[Atlas] export:', name, error);
      onMissing(name || traducir('Sin título'));
      return null;
    });
  async function dossierOf(of: KnowledgeEntity, most: typeof MOST) {
    // A single task is asked for because the dossier's tasks are replaced by the full list from
    // `tasksOf`.
    const limits = {
      task_limit: 1,
      note_limit: 500,
      doc_limit: most.documents,
      meeting_limit: most.meetings,
    };
    const dossier = await getEntityDossier(workspaceId, of.id, getToken(), limits);
    // An empty answer is passed on as it is, without reading any tasks.
    return dossier && { ...dossier, tasks: await tasksOf(of) };
  }
  async function tasksOf(of: KnowledgeEntity) {
    const type = tipoDeEntidad(of);
    const tasks: Task[] = [];
    // A page that isn't full is the last: 1200 tasks take pages of 500, 500 and 200. Exactly 1000
    // take a third, empty one.
    for (let isLast = false; !isLast; ) {
      // Made before the new tasks are added: it holds the page size and how many have been read so
      // far.
      const page = [TASKS_AT_ONCE, tasks.length] as const;
      const more = await getEntityTasks(workspaceId, of.id, type, getToken(), ...page);
      tasks.push(...more);
      isLast = more.length < TASKS_AT_ONCE;
    }
    return tasks;
  }

  async function materialOf(
    own: KnowledgeEntity,
    dossier: Pick<Dossier, 'tasks' | 'documents' | 'meetings'> | null,
    most: typeof MOST_OF_A_CHILD,
  ): Promise<Material> {
    // A part whose dossier couldn't be read stays in the export with its name and type, but with
    // empty lists.
    const { tasks = [], documents = [], meetings = [] } = dossier ?? {};
    const wanted = {
      documents: documents.slice(0, most.documents),
      meetings: meetings.slice(0, most.meetings),
    };
    // Recaps are awaited before documents begin, so the two never add up to more than `AT_ONCE`
    // requests. Open and done tasks are told apart by status; one of another status goes into
    // neither list.
    return {
      name: own.canonical_name || 'entidad',
      type: tipoDeEntidad(own),
      // What is known of a recap without reading it holds but the beginning of its summary.
      meetings: await eachInTurn(wanted.meetings, async ({ summary: _, ...light }) => {
        // If the recap can't be read, its short record stays, without a summary. Documents do
        // likewise, as spreading null adds nothing.
        const recap = await read(() => getMeeting(light.id, getToken()), light.name);
        return recap ? { ...recap, summary: currentSummary(recap, contentAsMarkdown) } : light;
      }),
      documents: await eachInTurn(wanted.documents, async (light) => ({
        ...light,
        ...(await read(() => getDocument(light.id, getToken()), light.name)),
      })),
      tasks: tasks.filter(({ status }) => status === 'pending' || status === 'wip'),
      worklog: tasks.filter(({ status }) => status === 'completed'),
    };
  }

  // Not wrapped in `read`: without the entity's own dossier there is nothing to export, so the
  // failure goes to the caller.
  const dossier = await untilAnswered(() => dossierOf(entity, MOST));
  if (!dossier) throw new Error('No dossier in the answer');
  const article = await read(
    () => getAtlasPage(workspaceId, entity.id, getToken()),
    traducir('Wiki'),
  );
  const insights = await read(
    () => getEntityInsights(workspaceId, entity.id, getToken()),
    traducir('Conexiones'),
  );
  // Without insights the map is empty, and every count below becomes 0.
  const together = new Map(insights?.cooccurrence.map(({ id, together: count }) => [id, count]));
  const own = await materialOf(entity, dossier, MOST);
  const children: Material[] = [];
  for (const child of partsOf(entity, data)) {
    const theirs = await read(() => dossierOf(child, MOST_OF_A_CHILD), child.canonical_name);
    children.push(await materialOf(child, theirs, MOST_OF_A_CHILD));
  }
  const provisional = provisionalTasksOfEntity(leerProvisoriasGuardadas(workspaceId), entity);
  // The order matters: `tasks` has to follow the spread of `own` to put the provisional ones in
  // front.
  return {
    ...own,
    id: entity.id,
    tasks: [...provisional, ...own.tasks],
    definitions: dossier.definitions,
    notes: dossier.notes,
    related: connectionsOf(entity, { ...data, dossier, insights: null }).map(
      ({ entity: { id, canonical_name: name }, type }) => {
        // The id is made a number for the lookup, since a map doesn't find 7 under '7'.
        return { name, type, count: together.get(Number(id)) ?? 0 };
      },
    ),
    overview: article?.page?.body_md ?? '',
    children,
  };
}

/** Whoever has a saved relation to the entity. */
function partsOf({ id }: KnowledgeEntity, { allEntities, workspaceRelations }: AtlasData) {
  // Ids are compared as text, whether they come as numbers or strings. The set makes several
  // relations from one entity count once.
  const from = new Set(
    workspaceRelations
      .filter(({ to_entity_id }) => String(to_entity_id) === String(id))
      .map(({ from_entity_id }) => String(from_entity_id)),
  );
  return allEntities.filter((other) => from.has(String(other.id))).slice(0, MOST_CHILDREN);
}

/** In their order, a few at a time. */
async function eachInTurn<Item, Result>(
  items: readonly Item[],
  run: (item: Item) => Promise<Result>,
): Promise<Result[]> {
  // Ten items run as 4, 4 and 2, each batch starting when the one before is finished.
  // `Promise.all` keeps the order within a batch.
  const results: Result[] = [];
  for (let start = 0; start < items.length; start += AT_ONCE) {
    results.push(...(await Promise.all(items.slice(start, start + AT_ONCE).map(run))));
  }
  return results;
}
